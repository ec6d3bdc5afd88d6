/*
 * Draws the gallery's screens in a real window and saves them as PNG files. Save goes through
 * languages and cases, opens each case of which a picture is wanted, and for each wanted shape
 * resizes the window, lets the screen settle and takes a picture. It also gathers the flaws that
 * GalleryTests would find, and reports them at the end, so that a flawed screen still gets its
 * pictures.
 */
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>
/// Saves pictures of the gallery, for people to look at. Drawing is slow, so it happens only when the variable GALLERY
/// holds a pattern; a picture's name, such as "Payment.NoEnergy.de.4x3", has to match it.
/// </summary>
public sealed class GalleryPictures
{
    static readonly string? _pattern = Environment.GetEnvironmentVariable("GALLERY");

    (int Width, int Height) _size;

    internal static bool AreWanted => !string.IsNullOrEmpty(_pattern);

    sealed class WhenAskedAttribute : FactAttribute
    {
        /// <summary>
        /// xUnit runs the fact only if Skip is null, so once a pattern is given
        /// VirtualScreen.Missing decides.
        /// </summary>
        public WhenAskedAttribute() => Skip = AreWanted ? VirtualScreen.Missing : "No pictures were asked for; see tools/gallery.";
    }

    [WhenAsked]
    public void Save() => VirtualScreen.Run(() =>
    {
        var folder = Directory.CreateDirectory(Repository.PathOf("artifacts/gallery")).FullName;
        var saved = 0;
        var findings = new List<string>();
        using var visit = new GalleryVisit();
        foreach (var language in GalleryVisit.Languages)
            foreach (var item in GalleryCase.All.Concat(PlacingGallery.Pictures))
            {
                // The pattern may match anywhere in the name and in any case: "noenergy" is enough
                // for "Payment.NoEnergy.de.4x3".
                var wanted = GalleryVisit.Shapes.Where(shape => Regex.IsMatch($"{item.Name}.{language}.{shape.Name}", _pattern!, RegexOptions.IgnoreCase)).ToList();
                if (wanted.Count == 0)
                    continue;
                Resize(GalleryVisit.Shapes[0].Width, GalleryVisit.Shapes[0].Height);
                var subject = visit.Open(item, language);
                foreach (var (shape, width, height) in wanted)
                {
                    Resize(width, height);
                    visit.Settle();
                    Take().SavePng(Path.Combine(folder, $"{item.Name}.{language}.{shape}.png"));
                    findings.AddRange(GalleryTests.FlawsOf(item, subject).Concat(visit.Errors).Select(finding => $"{item.Name}.{language}.{shape}: {finding}"));
                    saved++;
                }
            }
        Assert.True(saved > 0, $"\"{_pattern}\" matches none of: {string.Join(", ", GalleryCase.All.Select(item => item.Name).Order())}");
        Assert.True(findings.Count == 0, string.Join('\n', findings));
    });

    void Resize(int width, int height)
    {
        if (_size == (width, height))
            return;
        _size = (width, height);
        Engine.Window.SetMode(width, height, fullScreen: false);
        // Shows the window until the screen reports the new size, at most 20 times.
        var tries = 0;
        do
            Engine.Window.Show();
        while ((Screen.Width, Screen.Height) != _size && ++tries < 20);
    }

    static Picture Take()
    {
        Picture? picture = null;
        void Keep() => picture = Picture.OfWindow();
        // Attached for one showing only, since the picture has to be taken after drawing and later
        // frames are of no interest.
        Stage.AfterDraw += Keep;
        Engine.Window.Show();
        Stage.AfterDraw -= Keep;
        return picture!;
    }
}
