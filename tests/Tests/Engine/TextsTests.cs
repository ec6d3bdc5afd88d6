/*
 * Checks how texts are found by key, how they fall back to English, how labels follow the
 * language, and how tables are imported. The tests give small text files as content first, except
 * the last one, which opens the assets as they are and compares their translations with English.
 * Texts and Log are static, so a test that listens to their events takes its handler off again.
 */
using System.Text.RegularExpressions;

namespace Tests;

public class TextsTests : StageTest
{
    /// <summary>
    /// English is spread over two files that have to act as one language. In "gui/level" only the
    /// first equals sign parts key and text, and the file holds a backslash and an "n", which Texts
    /// turns into a line break.
    /// </summary>
    void GiveTexts() => GiveContent(
        ("texts/en.txt", "# a note\ncommon/yes = Yes\ngui/level=Level {level} of {LEVEL}\\nand = so on\n"),
        ("texts/en.quests.txt", "quests/bell = Ring!\n"),
        ("texts/de.txt", "common/yes = Ja\n"));

    [Fact]
    public void A_text_is_found_by_its_key_in_the_language_spoken_else_in_english()
    {
        GiveTexts();
        Assert.Equal("Yes", Texts.Get("common/yes"));
        // Parameter names are matched by case, so {LEVEL} stays as it is, and a parameter that the
        // text doesn't use is ignored.
        Assert.Equal("Level 5 of {LEVEL}\nand = so on", Texts.Get("gui/level", ("level", "5"), ("other", "6")));

        Texts.Language = "DE-at";
        Assert.Equal("de", Texts.Language);
        // "DE-at" was cut down to "de". "quests/bell" is missing there and comes from English,
        // while a key found nowhere is returned itself.
        Assert.Equal(["Ja", "Ring!", "gui/none", "ready to show"], new[] { "common/yes", "quests/bell", "gui/none", "ready to show" }.Select(Texts.Get));
        Assert.False(Texts.TryGet("gui/none", out _));
        Assert.Equal("Yes", Texts.GetIn("en", "common/yes"));
        // GetIn asks one language only and gives null where Get would fall back to English.
        Assert.Null(Texts.GetIn("de", "quests/bell"));

        // The choice holds for the next start.
        Assets.Open();
        Assert.Equal("de", Texts.Language);
    }

    [Fact]
    public void A_missing_text_is_reported_once()
    {
        GiveTexts();
        var warnings = new List<string>();
        void Listen(string text, string stackTrace, LogKind kind) => warnings.Add(text);
        Log.Written += Listen;
        for (var i = 0; i < 3; i++)
            Texts.Get("gui/none");
        Log.Written -= Listen;
        Assert.Contains("gui/none", Assert.Single(warnings));
    }

    [Fact]
    public void Labels_follow_the_language_until_somebody_gives_them_a_text()
    {
        GiveTexts();
        var label = new SceneObject().Add<Label>();
        label.Key = "common/yes";
        // A label that is switched off must follow too, and the copy has to take the key along.
        // Setting Text on the third one ends its tie to the key.
        label.Object.Active = false;
        var copy = SceneObject.Copy(label.Object).Get<Label>()!;
        var other = new SceneObject().Add<Label>();
        other.Key = "common/yes";
        other.Text = "fixed";

        Texts.Language = "de";
        Assert.Equal(["Ja", "Ja", "fixed"], new[] { label, copy, other }.Select(one => one.Text));
    }

    [Fact]
    public void A_spreadsheet_replaces_texts_and_brings_languages()
    {
        GiveTexts();
        var changes = 0;
        Texts.Changed += Count;
        // A language stands in the header plainly or in brackets, and the other columns must not
        // become languages. The quoted cell holds a comma, doubled quotes and a line break. The
        // empty English cell of "quests/bell" leaves "Ring!" in place. Changed comes once for the
        // whole table.
        Texts.Import("Key,Type,Desc,English [en],fr\ncommon/yes,Text,,\"Yes, \"\"sure\"\"\nthing\",Oui\r\nquests/bell,Text,,,Sonne !\n");
        Texts.Changed -= Count;

        Assert.Equal(1, changes);
        Assert.Equal("Yes, \"sure\"\nthing", Texts.Get("common/yes"));
        Assert.Equal("Ring!", Texts.Get("quests/bell"));
        Assert.Equal(["de", "en", "fr"], Texts.Languages);
        Assert.Equal("Oui", Texts.GetIn("fr", "common/yes"));

        // Tabs part the cells here, so the separator has to be found from the table itself.
        Texts.Import("key\ten\ncommon/yes\tYes, tabs\n");
        Assert.Equal("Yes, tabs", Texts.Get("common/yes"));

        void Count() => changes++;
    }

    [Fact]
    public void Broken_lines_are_named_and_the_rest_is_read()
    {
        GiveContent(("texts/en.txt", "common/yes = Yes\nno equals sign\ncommon/yes = Again\ncommon/no = No\n"));
        Assert.Equal(["Yes", "No"], new[] { "common/yes", "common/no" }.Select(Texts.Get));
        Assert.Collection(Errors, error => Assert.Contains("en.txt(2)", error), error => Assert.Contains("en.txt(3)", error));
    }

    [Fact]
    public void Every_translation_keeps_keys_parameters_and_tags_of_the_original()
    {
        Assets.Open();
        Assert.Empty(Errors);
        foreach (var language in Texts.Languages.Where(language => language != "en"))
            foreach (var key in Texts.KeysOf(language))
            {
                var original = Texts.GetIn("en", key);
                Assert.True(original != null, $"{language}: \"{key}\" is not in English.");
                Assert.True(Marks(original!).SequenceEqual(Marks(Texts.GetIn(language, key)!)), $"{language}: \"{key}\" has other parameters.");
            }

        // Gives the parameters and tags in sorted order, so a translation may move them but not
        // drop, add or rename one. "<b>{name}</b>" gives three marks.
        static IEnumerable<string> Marks(string text) =>
            Regex.Matches(text, @"\{\w+\}|<[^>]*>").Select(match => match.Value).Order();
    }
}
