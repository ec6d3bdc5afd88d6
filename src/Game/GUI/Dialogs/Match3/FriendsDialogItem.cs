/*
 * Fills one friend's card with name, level, title and points, and opens FriendDialog when it is
 * chosen. Init sets _choose anew for its friend, and both buttons go through it.
 */
namespace VazuZududuv;

/// <summary>A friend's card on the porch.</summary>
public class FriendsDialogItem : Behaviour, IGuiBehaviour
{
    [Field] StateLook _card = null!;
    [Field] EntityImage image = null!;
    [Field] Label nameText = null!;
    [Field] Label levelText = null!;
    [Field] Label _titleText = null!;
    [Field] ProgressBar _pointsBar = null!;
    [Field] SceneObject upgradeTransform = null!;
    [Field] Button chooseButton = null!;
    [Field] Button chooseButton2 = null!;

    Action _choose = null!;

    public Match3.Friend Friend { get; private set; } = null!;

    protected override void OnCreated()
    {
        // _choose is still null here, so the lambda leaves reading it to the press; that also lets
        // a later Init change what the button does.
        chooseButton.Init(() => _choose(), addDefaultSound: true);
        chooseButton2.Init(() => _choose(), addDefaultSound: true);
    }

    public void Init(Entity entity, FriendsDialog dialog, int friendIndex, Match3.Friend friend, Balance.Match3.Friend friendBalance)
    {
        Friend = friend;
        image.Init(friend.ID!);
        (nameText.Text, levelText.Text, _titleText.Text) = (Porch.NameOf(friend), Strings.Number(friend.Level + 1), Porch.TitleOf(friend.Level));
        _pointsBar.Object.Active = !Porch.IsAtLastLevel(friend, friendBalance);
        _pointsBar.SetValues(friend.Points, Porch.PointsMax(friend), softText: false, softBar: false);
        upgradeTransform.Active = Porch.IsReady(friend, friendBalance);
        // A friend ready to rise gets both the upgrade mark and the Chosen look; one test drives
        // the two.
        _card.State = upgradeTransform.Active ? LookState.Chosen : LookState.Open;
        _choose = () =>
        {
            dialog.Close();
            SingletonWindowBehaviour.GetInstance<FriendDialog>().Open(entity, friendIndex, friend, friendBalance, FriendDialog.OwnPoints, null);
        };
    }
}
