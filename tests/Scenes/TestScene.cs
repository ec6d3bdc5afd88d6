namespace TestScenes;

/// <summary>
/// One thing of the stage, shown alone. A person opens it from the list; the tests build the same scene, touch it and
/// look at it.
/// </summary>
public abstract class TestScene
{
    /// <summary>One of each class that derives from this one, by name.</summary>
    public static readonly TestScene[] All =
    [
        .. typeof(TestScene).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(TestScene)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal).Select(type => (TestScene)Activator.CreateInstance(type)!),
    ];

    public string Name => GetType().Name[..^"Scene".Length];

    public abstract void Build();

    /// <summary>A fresh camera and an empty canvas; what the scene shows goes onto it.</summary>
    protected static SceneObject NewCanvas()
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        canvas.Add<CanvasScaler>();
        return canvas;
    }

    /// <summary>Puts a piece of template text onto a canvas.</summary>
    protected static SceneObject Put(SceneObject canvas, string template) =>
        SceneObject.Copy(TemplateReader.Parse(template, "scene"), canvas);

    /// <summary>Clears the stage and shows the scene, with the list of the others when a person looks on.</summary>
    public void Open(bool withList = false)
    {
        VazuZududuv.GameContent.Register();
        ContentTypes.Add(typeof(TestScene).Assembly);
        for (var i = Stage.Root.ChildCount - 1; i >= 0; i--)
            Stage.Root.GetChild(i).Destroy();
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Size = 5.4f;
        camera.Background = Color.FromBytes(0x7c, 0xb8, 0x4a, 255);
        Build();
        if (withList)
            ShowList();
    }

    static void ShowList()
    {
        var canvas = NewCanvas();
        canvas.Get<Canvas>()!.SortingLayerId = SortingLayer.ToId("UITop");
        for (var i = 0; i < All.Length; i++)
        {
            var scene = All[i];
            var button = Put(canvas, $"""<Button style="blue" text="{scene.Name}" anchor="top-left" position="12 {-12 - i * 52}" size="190 52" fontSize="22" />""");
            button.Get<Button>()!.Clicked += () => Delay.NextFrame(() => scene.Open(withList: true));
        }
    }
}
