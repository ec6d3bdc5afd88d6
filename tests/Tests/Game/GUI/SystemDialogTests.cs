/*
 * Closes the system dialogs in different ways and checks which callbacks follow. Callbacks and
 * subscriptions write a word into the `_calls` list, so the tests can compare both the number and
 * the order of what ran. The constructor opens the assets before a test asks `New` for a dialog;
 * the `Listening` dialog has no template and is put together by hand on a `SceneObject`. Closing
 * takes effect in two steps: the callbacks run within `Close`, while the object leaves the scene
 * some frames later, which is what the calls to `Frames` wait for.
 */
using VazuZududuv.Tutorial;

namespace Tests;

/// <summary>Messages and questions, and what follows from each way of closing them.</summary>
public sealed class SystemDialogTests : StageTest
{
    readonly List<string> _calls = [];

    public SystemDialogTests() => Assets.Open();

    static T New<T>() where T : WindowBehaviour => SingletonWindowBehaviour.GetInstance<T>();

    MessageDialog Message() => New<MessageDialog>();

    /// <summary>
    /// The two answers write different words, so the list shows which of them ran and how often.
    /// </summary>
    void Ask(MessageDialog dialog) =>
        dialog.OpenConfirm("errors/view_missing", () => _calls.Add("yes"), () => _calls.Add("no"), WindowPriority.OnTop, TextAlignment.Left);

    [Fact]
    public void A_question_closed_without_a_yes_is_a_no()
    {
        var dialog = Message();
        Ask(dialog);
        Assert.False(dialog.CloseOnEscape);
        Assert.Equal("One moment", dialog.Object.GetAllInChildren<Label>()[0].Text);
        dialog.Close();
        // A second close must not answer again: the list at the end holds a single "no".
        dialog.Close();

        // The "no" of the first round stays in the list. If closing after a yes also counted as a
        // no, a third entry would follow.
        dialog = Message();
        Ask(dialog);
        dialog.OnYesClick();
        Assert.Equal(["no", "yes"], _calls);
    }

    [Fact]
    public void A_message_acts_only_on_its_button()
    {
        var dialog = Message();
        dialog.Open("errors/error", "ready to read", TextAlignment.Center, () => _calls.Add("ok"), WindowPriority.OnTop);
        Assert.True(dialog.CloseOnEscape);
        Assert.Equal("Oh, crumbs | ready to read | OK", GamePlayer.TextsOf(dialog));
        // Closing is not the button, so "ok" must stay out of the list. This differs from a
        // question, where closing is an answer.
        dialog.Close();
        Assert.Empty(_calls);
    }

    [Fact]
    public void Without_a_connection_the_player_tries_again()
    {
        var dialog = New<NoInternetDialog>();
        dialog.Open(() => _calls.Add("again"));
        Assert.True(dialog.CloseOnEscape);
        // With a callback, closing itself means trying again; no button is pressed here.
        dialog.Close();
        Assert.Equal(["again"], _calls);

        dialog = New<NoInternetDialog>();
        // With null there is nothing to call on closing, and the dialog then refuses Escape.
        dialog.Open(null);
        Assert.False(dialog.CloseOnEscape);
    }

    /// <summary>The start stands still until one of their buttons is pressed.</summary>
    [Fact]
    public void Nothing_closes_what_the_server_has_to_say()
    {
        var (maintenance, update, sync) = (New<MaintenanceDialog>(), New<UpdateDialog>(), New<ServerSyncDialog>());
        maintenance.Open();
        update.Open();
        sync.Open();
        Assert.False(maintenance.CloseOnEscape || update.CloseOnEscape || sync.CloseOnEscape);

        // There is no store to go to, so the player reads where the new version is.
        update.Object.GetInChildren<Button>()!.Click();
        // The click opens the message beside the update dialog, which has to stay open.
        Assert.True(update.IsOpen);
        Assert.Contains(Texts.Get("pages/store"), GamePlayer.TextsOf(GamePlayer.Find<MessageDialog>()!));
    }

    /// <summary>
    /// Makes `Own` callable from a test. It must stay without a template, since the test for the
    /// missing template relies on that.
    /// </summary>
    sealed class Listening : WindowBehaviour
    {
        public void Listen(IDisposable subscription) => Own(subscription);
    }

    sealed class Subscription(Action onEnd) : IDisposable
    {
        /// <summary>
        /// Reports every call and does not guard against a second one, so that a double end shows
        /// up as two entries.
        /// </summary>
        public void Dispose() => onEnd();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_a_dialog_owns_ends_once_whether_it_closes_or_just_goes(bool closes)
    {
        var item = new SceneObject("Dialog");
        item.MakeGui();
        var dialog = item.Add<Listening>();
        dialog.Listen(new Subscription(() => _calls.Add("ended")));
        dialog.OpenFromQueue(null, WindowPriority.Low);
        Assert.Empty(_calls);
        if (closes)
        {
            // What the dialog owns ends within `Close`, before a frame has passed. The frames
            // after it would bring out a second end when the object goes.
            dialog.Close();
            Assert.Single(_calls);
        }
        else
            item.Destroy();
        Frames(30);
        Assert.Single(_calls);
    }

    [Fact]
    public void A_dialog_without_a_template_is_an_error()
    {
        Assert.Null(SingletonWindowBehaviour.GetTemplate<Listening>());
        Assert.Contains(nameof(Listening), Assert.Single(Errors));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Slots_that_are_filled_again_show_only_the_new_list(bool isPiece)
    {
        var list = new SceneObject("List");
        var template = AddressableResources.LoadPrefab<ResourceGui>("Pieces/RewardDish")!;
        // Here the template is a child of the list itself and switched off, so its own label must
        // not turn up among the results.
        if (!isPiece)
            (template = SceneObject.Copy(template, list)).Object.Active = false;
        list.Fill(template, ["a", "b", "c"], static (slot, word) => slot.text.Text = word);
        // Three slots are filled first and two afterwards: "c" must not be left over.
        list.Fill(template, ["d", "e"], static (slot, word) => slot.text.Text = word);
        Assert.Equal(["d", "e"], list.GetAllInChildren<Label>().Select(label => label.Text));
    }

    [Fact]
    public void A_control_is_found_by_its_name_in_any_letter_case()
    {
        var dialog = Message();
        Assert.True(UISelectAction.TryFindComponent(dialog.Object, "YES", out Button? button));
        Assert.Equal("yes", button.Object.Name);
        Assert.False(UISelectAction.TryFindComponent(dialog.Object, "caption", out button));
    }

    /// <summary>One that stays open behind another lies in its shade until that is gone.</summary>
    [Fact]
    public void A_dialog_shades_the_one_behind_it()
    {
        // `GetInstance` gives two separate dialogs here, even while neither has been closed; the
        // parent counts two children.
        var (first, second) = (Message(), Message());
        var parent = new SceneObject("Dialogs");
        parent.MakeGui();
        (first.Object.Parent, second.Object.Parent) = (parent, parent);
        Ask(first);
        // One open dialog brings no shade, so the dialogs are the only children.
        Assert.Equal(2, parent.ChildCount);
        Ask(second);
        // The shade is a sibling between the two, and its place in the order matters: after the
        // first dialog and before the second.
        Assert.Equal([first.Object, parent.FindChild("Shade")!, second.Object], parent.Children.ToArray());
        second.Close();
        Frames(30);
        Assert.Equal([first.Object], parent.Children.ToArray());
    }
}
