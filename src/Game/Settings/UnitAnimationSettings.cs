namespace VazuZududuv;

/// <summary>How a kind of fighter moves and strikes, and how it looks on either side.</summary>
public class UnitAnimationSettings : DataAsset
{
    /// <summary>One clip of the animator, and how long it takes.</summary>
    public class Animation : IFieldGroup
    {
        [Field] bool isInitialized;
        [Field] int nameHash;
        [Field] string name = "";
        [Field] float length;

        /// <summary>False for a fighter without this movement.</summary>
        public bool IsInitialized => isInitialized;
        public int NameHash => nameHash;
        public string Name => name;
        public float Length => length;
    }

    /// <summary>The clips of its animator.</summary>
    [Field] string animation = "";
    [Field] Sprite? playerTexture;
    [Field] Sprite? enemyTexture;
    [Field] bool hasIdle2 = true;
    [Field] float moveSpeed = 5;
    [Field] float attackNormalizedTime = 0.5f;
    [Field] bool isFire;
    [Field] float fireSpeed = 10;
    [Field] Animation? idle1;
    [Field] Animation? idle2;
    [Field] Animation? move;
    [Field] Animation? attack;
    [Field] Animation? damage;
    [Field] Animation? death;

    public string Controller => animation;
    public Sprite? PlayerTexture => playerTexture;
    public Sprite? EnemyTexture => enemyTexture;
    public bool HasIdle2 => hasIdle2;
    public float MoveSpeed => moveSpeed;

    /// <summary>When the blow lands: 0 is the start of the attack, 1 its end.</summary>
    public float AttackNormalizedTime => attackNormalizedTime;

    /// <summary>Whether it strikes from afar, and how fast its shots fly.</summary>
    public bool IsFire => isFire;
    public float FireSpeed => fireSpeed;

    public Animation? Idle1 => idle1;
    public Animation? Idle2 => idle2;
    public Animation? Move => move;
    public Animation? Attack => attack;
    public Animation? Damage => damage;
    public Animation? Death => death;
}
