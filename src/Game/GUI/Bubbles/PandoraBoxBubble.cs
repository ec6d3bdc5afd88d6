using System.Numerics;

namespace VazuZududuv;

/// <summary>Over the pandora box. It tells whether a free game waits.</summary>
public class PandoraBoxBubble : OwnedBubble<PandoraBoxBubble>, IFieldGuiScaler
{
    [Field] SceneObject _scaleTransform = null!;
    [Field] Button _question = null!;
    [Field] Button _check = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _question.Init(OnClick, addDefaultSound: false);
        _check.Init(OnClick, addDefaultSound: false);
    }

    public void Show(Entity entity)
    {
        FadeIn(entity);
        Repaint();
        UpdatePosition();
    }

    public void Repaint()
    {
        if (Entity.Match(out PandoraBoxGame game))
            (_check.Object.Active, _question.Object.Active) = (game.IsAvailableFreeGame, !game.IsAvailableFreeGame);
    }

    public void UpdateScale(float scale) => _scaleTransform.LocalScale = new Vector3(scale);

    public void OnClick()
    {
        if (Entity.Has<BaseFieldGui>() || SingletonWindowBehaviour.GetInstanceOrExcuse<PandoraBoxWindow>() is not { } window)
            return;
        SelectSystem.ShowPanel(Entity, window);
        if (!Entity.Has<Select>())
            SelectSystem.SelectEntity(Entity);
    }
}
