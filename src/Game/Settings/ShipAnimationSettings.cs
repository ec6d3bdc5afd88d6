namespace VazuZududuv;

/// <summary>How a kind of ship moves, and how it looks on either side.</summary>
public class ShipAnimationSettings : DataAsset
{
    /// <summary>The clips of its animator.</summary>
    [Field] string animation = "";

    // Pictures for meshes: each alone in its texture.
    [Field] Sprite? commonPlayerTexture;
    [Field] Sprite? commonEnemyTexture;
    [Field] Sprite? playerTexture;
    [Field] Sprite? enemyTexture;

    [Field] UnitAnimationSettings.Animation? attack;
    [Field] UnitAnimationSettings.Animation? damage;
    [Field] UnitAnimationSettings.Animation? death;

    public string Controller => animation;
    public Sprite? CommonPlayerTexture => commonPlayerTexture;
    public Sprite? CommonEnemyTexture => commonEnemyTexture;
    public Sprite? PlayerTexture => playerTexture;
    public Sprite? EnemyTexture => enemyTexture;
    public UnitAnimationSettings.Animation? Attack => attack;
    public UnitAnimationSettings.Animation? Damage => damage;
    public UnitAnimationSettings.Animation? Death => death;
}
