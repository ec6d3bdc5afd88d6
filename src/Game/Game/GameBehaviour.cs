using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Organises the field scene into modules: a view for each island, its interface, and beside them camera and GUI root.
/// Views that were left stay in memory, with the place that the camera had there. Hands touches to the modules that take
/// part in them.
/// </summary>
public partial class GameBehaviour : Behaviour
{
    /// <summary>A view that is in memory, and how the camera stood when it was left.</summary>
    sealed class ModuleInfo(ViewModule? view, GuiModule? gui = null)
    {
        public readonly ViewModule? View = view;
        public GuiModule? Gui = gui;
        public Vector3 CameraPosition;
        public Vector3 CameraRotation;
        public float CameraSize;
        public Rect CameraBounds;
        public Vector2 CameraSizeBounds;
        public Color AmbientColor;
    }

    static GameBehaviour? instance;

    readonly List<ModuleInfo> loadedModules = [];
    readonly List<ModuleBehaviour> initModulesList = [];
    ModuleInfo? currentModule;
    bool initModules;
    GUI? gui;

    /// <summary>Where the current view keeps its objects.</summary>
    public static SceneObject? ViewContainer => instance?.currentModule?.View?.Container;

    /// <summary>Where the current view keeps its bubbles and panels.</summary>
    public static SceneObject? GuiContainer => instance?.currentModule?.Gui?.Container;

    protected virtual void InitModules() { }

    protected override void OnDestroyed()
    {
        if (instance == this)
            instance = null;
    }

    /// <summary>After all modules were started.</summary>
    protected virtual void LateInitModules() { }

    protected virtual void OnUpdate() { }

    /// <summary>Starts the modules of the scene, once.</summary>
    protected void Initialize()
    {
        instance = this;
        ListenToPointers();
        gui = GetModule<GUI>();
        currentModule = new ModuleInfo(GetModule<ViewModule>(), GetModule<GuiModule>());
        loadedModules.Add(currentModule);

        initModules = true;
        InitModules();
        StartModules();
        LateInitModules();
        initModules = false;
        currentModule.Gui?.OnActivated();
    }

    /// <summary>The first active one in the scene.</summary>
    public static T? GetModule<T>() where T : ModuleBehaviour => Engine.Stage.Find<T>();

    /// <summary>Finds a module and, while the scene starts, has it started.</summary>
    protected T? InitModule<T>() where T : ModuleBehaviour
    {
        var module = GetModule<T>();
        if (module == null || !initModules)
            return module;
        if (module is ViewModule view)
        {
            if (!loadedModules.Exists(info => info.View == view))
                loadedModules.Add(new ModuleInfo(view));
            AddInputObject(view as IInputBehaviour);
        }
        initModulesList.Add(module);
        return module;
    }

    void StartModules()
    {
        foreach (var module in initModulesList)
        {
            module.OnInitialized();
            module.OnActivated();
        }
        initModulesList.Clear();
    }

    /// <summary>The current view's interface, made when it is missing.</summary>
    public static T? GetGuiModule<T>() where T : GuiModule
    {
        var module = GetModule<T>() ?? instance?.FindOrMakeGui<T>();
        if (module != null && instance?.currentModule is { Gui: null } current)
        {
            current.Gui = module;
            module.OnInitialized();
        }
        return module;
    }

    T? FindOrMakeGui<T>() where T : GuiModule
    {
        if (gui == null)
            return null;
        var name = currentModule?.View?.Object.Name + "GUI";
        foreach (var child in gui.modules.Children)
            if (child.Name == name && child.GetInChildren<T>(includeInactive: true) is { } hidden)
            {
                hidden.Object.Active = true;
                return hidden;
            }
        if (AddressableResources.LoadPrefab<SceneObject>("Modules/FieldGUI") is not { } template)
            return null;
        var made = SceneObject.Copy(template, gui.modules);
        made.Name = name;
        return made.Get<T>();
    }

    // ---- views

    /// <summary>Shows another view. One that was left before comes back as it was, camera included.</summary>
    /// <param name="viewObject">The template of a view that isn't in memory.</param>
    protected static void ToView(string viewName, bool destroyCurrentModule, SceneObject? viewObject) =>
        instance?.Show(viewName, destroyCurrentModule, viewObject);

    void Show(string viewName, bool destroyCurrentModule, SceneObject? viewObject)
    {
        Flow.Pool.Clear();
        if (currentModule != null)
            Leave(currentModule, destroyCurrentModule);
        ClearInputObjects();

        var known = loadedModules.Find(info => info.View.Exists() && info.View.Object.Name == viewName);
        currentModule = known ?? new ModuleInfo(FindView(viewName) ?? MakeView(viewName, viewObject));
        if (known != null)
            RestoreCamera(known);
        else
            loadedModules.Add(currentModule);
        Game.CollectGarbage();

        var view = currentModule.View;
        if (view != null)
        {
            view.Object.Active = true;
            AddInputObject(view as IInputBehaviour);
        }
        if (currentModule.Gui != null)
            currentModule.Gui.Object.Active = true;
        InitModules();

        if (known == null)
            view?.OnInitialized();
        view?.OnActivated();
        currentModule.Gui?.OnActivated();
        LateInitModules();
    }

    void Leave(ModuleInfo left, bool destroy)
    {
        left.View?.Object.Active = false;
        if (left.Gui != null)
        {
            left.Gui.OnDeactivated();
            left.Gui.Object.Active = false;
        }
        RememberCamera(left);
        if (!destroy)
            return;
        left.View?.Object.Destroy();
        left.Gui?.Object.Destroy();
        loadedModules.Remove(left);
    }

    static void RememberCamera(ModuleInfo info)
    {
        info.AmbientColor = Graphics.AmbientLight;
        if (Engine.Camera.Main is { } camera)
            (info.CameraPosition, info.CameraRotation, info.CameraSize) = (camera.Object.Position, camera.Object.LocalAngles, camera.Size);
        if (GetModule<CameraView>() is { } view)
            (info.CameraBounds, info.CameraSizeBounds) = (view.Bounds, view.SizeBounds);
    }

    static void RestoreCamera(ModuleInfo info)
    {
        Graphics.AmbientLight = info.AmbientColor;
        if (Engine.Camera.Main is { } camera)
            (camera.Object.Position, camera.Object.LocalAngles, camera.Size) = (info.CameraPosition, info.CameraRotation, info.CameraSize);
        if (GetModule<CameraView>() is { } view)
            (view.Bounds, view.SizeBounds) = (info.CameraBounds, info.CameraSizeBounds);
    }

    /// <summary>A view that lies ready in the scene.</summary>
    static ViewModule? FindView(string viewName)
    {
        foreach (var root in Engine.Stage.Root.Children)
            if (root.Name == viewName && root.GetInChildren<ViewModule>(includeInactive: true) is { } view)
                return view;
        return null;
    }

    static ViewModule? MakeView(string viewName, SceneObject? template)
    {
        if (template == null)
            return null;
        var made = SceneObject.Copy(template);
        made.Name = viewName;
        return made.GetInChildren<ViewModule>();
    }

    /// <summary>Begins to load a view that isn't in memory yet. The handle is empty when there is nothing to load.</summary>
    protected static (AssetHandle<Living> Handle, bool Failed) PrepareView(string viewName, WorldType viewType)
    {
        // A bundle that the content doesn't list has nothing to load; a view that it doesn't have is a fault.
        if (viewType == WorldType.Bundle)
            return (Assets.LoadAsync<Living>(GetBundlePath(viewName)), Failed: false);
        if (IsViewLoaded(viewName) || FindView(viewName) != null)
            return default;
        var handle = Assets.LoadAsync<Living>(ViewKey(viewName));
        return (handle, Failed: !handle.IsValid);
    }

    static bool IsViewLoaded(string viewName) =>
        instance != null && instance.loadedModules.Exists(info => info.View.Exists() && info.View.Object.Name == viewName);

    static string ViewKey(string viewName) => $"Modules/{viewName}.prefab";

    /// <summary>Gives back what was loaded for single objects of the settings and the current world.</summary>
    public static void UnloadLazyResource()
    {
        Unload(Game.Settings);
        PrefabLazyLoad.UnloadAll();
        Unload(Game.CurrentWorld);
    }

    static void Unload(Flow.World world)
    {
        world.Group<GuiImageLazyLoad>().ForeachDeprecated<GuiImageLazyLoad>(static lazy => lazy.Unload());
        world.Group<PrefabLazyLoad>().ForeachDeprecated<PrefabLazyLoad>(static lazy => lazy.Unload());
        world.Group<BuildingPrefabLazyLoad>().ForeachDeprecated<BuildingPrefabLazyLoad>(static lazy => lazy.Unload());
        world.Group<GuiAtlasImageLazyLoad>().ForeachDeprecated<GuiAtlasImageLazyLoad>(static lazy => lazy.Unload());
    }

    // ---- bundles: content that belongs together, such as that of an event

    public static string GetBundlePath(string bundleName) => $"Bundles/{bundleName}_bundle.asset";

    public static bool IsViewDownloaded(string viewName) => AddressableResources.GetDownloadSize(ViewKey(viewName)) == 0;

    public static bool IsBundleDownloaded(string name) => AddressableResources.GetDownloadSize(GetBundlePath(name)) == 0;

    protected static string? downloadingBundle;

    public static bool IsBundleDownloading(string name) => downloadingBundle == name;

    /// <summary>
    /// Loads a bundle and then calls back; at once when there is nothing to load. Nobody is called when the bundle can't be
    /// read, or while another one is loading.
    /// </summary>
    public static void DownloadBundle(string name, Action? onComplate)
    {
        if (downloadingBundle != null)
            return;
        var loading = AddressableResources.LoadAsync<BundleSettings>(GetBundlePath(name));
        if (!loading.IsValid)
        {
            onComplate?.Invoke();
            return;
        }
        downloadingBundle = name;
        loading.WhenDone(handle =>
        {
            downloadingBundle = null;
            if (!handle.Succeeded)
                return;
            handle.Release();
            onComplate?.Invoke();
        });
    }

    protected static void Forget() => instance = null;
}
