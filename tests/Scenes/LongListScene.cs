/*
 * Fills a scroll view with copies of one row template. The content is a vertical layout whose
 * height is fitted to its rows, so no row is given a position and the scroll range follows from
 * their number.
 */
namespace TestScenes;

/// <summary>A thousand rows that scroll under the finger.</summary>
sealed class LongListScene : TestScene
{
    public const int Rows = 1000;

    public override void Build()
    {
        var view = Put(NewCanvas(), """
            <Image style="dialog" size="900 900" position="80 0">
              <Ribbon text="A long list" />
              <ScrollView name="List" anchor="stretch" margin="56 76 56 56">
                <Has.RectMask />
                <Has.Image color="#ffffff00" />
                <VerticalLayout name="_content" anchor="stretch-top" size="0 0" spacing="8">
                  <Has.ContentSizeFitter width="false" />
                </VerticalLayout>
              </ScrollView>
            </Image>
            """).GetInChildren<ScrollView>()!;
        // Parsed once, outside the loop; each pass only copies it and changes the copy.
        var row = TemplateReader.Parse("""
            <Image style="row" size="780 96">
              <Image name="icon" anchor="left" position="20 0" size="72 72" keepAspect="true" />
              <Label style="body" anchor="stretch" margin="120 8 40 8" alignment="Left" />
            </Image>
            """, "row");
        // Sorting gives each row the same icon on every run. There must be at least one icon,
        // since the loop takes the remainder by their count.
        var icons = Sprites.All.Where(sprite => sprite.Name.StartsWith("icons/")).OrderBy(sprite => sprite.Name).ToArray();
        for (var i = 0; i < Rows; i++)
        {
            var copy = SceneObject.Copy(row, view.Content);
            copy.Name = $"Row {i + 1}";
            // Numbers start at 1 while i starts at 0, and "icons/" is cut off: "icons/egg" is
            // shown as "egg".
            copy.GetInChildren<Label>()!.Text = $"{i + 1}. {icons[i % icons.Length].Name["icons/".Length..]}";
            copy.FindChild("icon")!.Get<Image>()!.Sprite = icons[i % icons.Length];
        }
    }
}
