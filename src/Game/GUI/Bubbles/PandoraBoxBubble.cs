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
        // A box that nobody has looked into yet has its free game, too.
        var isFree = !Entity.Match(out PandoraBoxGame game) || game.IsAvailableFreeGame;
        (_check.Object.Active, _question.Object.Active) = (isFree, !isFree);
    }

    public void UpdateScale(float scale) => _scaleTransform.LocalScale = new Vector3(scale);

    public void OnClick()
    {
        if (Entity.Has<BaseFieldGui>())
            return;
        SelectSystem.ShowPanel(Entity, SingletonWindowBehaviour.GetInstance<PandoraBoxWindow>());
        if (!Entity.Has<Select>())
            SelectSystem.SelectEntity(Entity);
    }
}
