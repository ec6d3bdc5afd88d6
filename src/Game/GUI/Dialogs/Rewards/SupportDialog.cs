/*
 * Shows a gift of resources and objects in one window. Show stores the gift, sets the texts and
 * queues the window; OnOpen builds the slots from the stored fields, and OnClosing sends the same
 * resources flying to the counters. Show therefore has to come before the window opens, or there
 * is no dictionary to list.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Shows what the support team has sent. The player has it already; the counters get it when the dialog closes.</summary>
public class SupportDialog : SingletonWindowBehaviour
{
    /// <summary>More things than these shrink.</summary>
    const float LongestRow = 4;

    [Field] Label _header = null!;
    [Field] Label _text = null!;
    [Field] ResourceRow _rewardContainer = null!;
    [Field] SceneObject _newObjectsContainer = null!;
    [Field] LevelUpItemSlot _objectSlot = null!;
    [Field] Button _getButton = null!;

    ItemsSet _reward = [];
    IReadOnlyDictionary<Entity, int> _rewardBuildings = null!;

    protected override void OnCreated() => _getButton.Init(OnButtonClick, addDefaultSound: true);

    /// <param name="newEntities">Buildings and decorations, with how many of each there are.</param>
    public void Show(ItemsSet reward, IReadOnlyDictionary<Entity, int> newEntities, string? header, string? text)
    {
        (_reward, _rewardBuildings) = (reward, newEntities);
        _header.Text = string.IsNullOrEmpty(header) ? Strings.Get("gui/support/header") : header;
        // The text is first tried as the last part of a "gui/support/" key, and shown literally if
        // no such key exists. Null or empty gives the general compensation text.
        _text.Text = string.IsNullOrEmpty(text) ? Strings.Get("gui/support/compensation") : Strings.TryGet("gui/support/" + text, out var known) ? known : text;
        _newObjectsContainer.Active = newEntities.Count > 0;
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        // Starts from an empty row, since InitResource only adds to it.
        _rewardContainer.Show([]);
        foreach (var (_, gift) in _reward)
            InitResource(gift.Guid, gift.Count);
        Motion.Pop(_rewardContainer.Slots);
        _newObjectsContainer.Fill(_objectSlot, _rewardBuildings, static (slot, given) =>
        {
            slot.Initialize(given.Key, given.Key.Has<Island>(), given.Value);
            slot.Show(0);
        });
        // Shrinks the row so that many kinds fit: 8 kinds give 4 / 8 = 0.5, while 3 would give
        // 1.33 and are held at 1. The inner Max keeps an empty gift from dividing by zero.
        _newObjectsContainer.LocalScale = new Vector3(Math.Min(LongestRow / Math.Max(_rewardBuildings.Count, 1), 1));
    }

    public void InitResource(Guid resource, int count) => _rewardContainer.Add(resource, count);

    public void OnButtonClick() => Close();

    protected override void OnClosing() => Game.Gui?.DropProfit.Fly(_getButton.Object.Position, _reward);
}
