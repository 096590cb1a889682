using System.Collections;

namespace engine;

/// <summary>
/// Behaviour of a <see cref="SceneObject"/>. Lifecycle: created, enabled, started, updated (every frame), disabled, destroyed. A
/// component is created when it is first enabled on an active object, and started just before its first update of any kind.
/// </summary>
public abstract class Component
{
    private enum LifecycleState { New, Created, Started, Destroyed }

    private LifecycleState _state;
    private bool _isEnabled = true;
    private bool _isDestroyed;
    private bool _isInLifecycleMethod;
    private SceneObject? _object;

    public SceneObject Object =>
        _object ?? throw new InvalidOperationException($"{GetType().Name} has not been added to a scene object yet.");
    public Stage Stage => Object.Stage;
    public bool IsDestroyed => _isDestroyed;

    /// <summary>The component's own switch. It runs only while its object is active, too: see <see cref="IsRunning"/>.</summary>
    public bool IsEnabled
    {
        get => _isEnabled;
        set
        {
            _isEnabled = value;
            if (_object is not null) UpdateLifecycle();
        }
    }

    public bool IsRunning { get; private set; }

    /// <summary>Whether fixed updates and coroutines are paused. The component is still updated and drawn.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Whether creating, enabling, disabling or destroying the component has failed. The exception is in the log.</summary>
    public bool HasFailed { get; private set; }

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnUpdate() { }

    /// <summary>
    /// Called every 0.02 s of game time, whatever the frame rate: for physics and walking. Never call the base method from an
    /// override: it marks the component as one that needs no fixed updates.
    /// </summary>
    protected virtual void OnFixedUpdate() => HasFixedUpdate = false;
    protected virtual void OnDisable() { }

    /// <summary>Called when the component is destroyed, unless it was never created.</summary>
    protected virtual void OnDestroy() { }

    /// <summary>
    /// Starts a coroutine and runs it up to its first wait. It stops when this component is disabled or destroyed.
    /// </summary>
    public Coroutine Run(IEnumerator steps, string? name = null)
    {
        if (!IsRunning) throw new InvalidOperationException($"{this} is not running, so it cannot start a coroutine.");
        return Stage.Coroutines.Run(steps, name ?? Coroutine.NameOf(steps), owner: this);
    }

    public void StopCoroutines() => _object?.Stage.Coroutines.StopAllOf(this);

    /// <summary>Removes the component from its object and destroys it at once.</summary>
    public void Remove()
    {
        _object?.Remove(this);
        Destroy();
    }

    public override string ToString() => $"{GetType().Name} of '{_object?.Name}'";

    internal void AttachTo(SceneObject owner)
    {
        if (_object is not null) throw new InvalidOperationException($"{this} has already been added to an object.");
        _object = owner;
        UpdateLifecycle();
    }

    /// <summary>Runs the lifecycle methods that lead to the state wanted by <see cref="IsEnabled"/> and by the object.</summary>
    internal void UpdateLifecycle()
    {
        // A change made inside a lifecycle method is applied when that method has returned.
        if (_isInLifecycleMethod) return;

        _isInLifecycleMethod = true;
        while (AdvanceLifecycle() is { } method) RunSafely(method);
        _isInLifecycleMethod = false;
    }

    internal void Destroy()
    {
        _isDestroyed = true;
        UpdateLifecycle();
    }

    internal void Update()
    {
        EnsureStarted();
        if (IsRunning) OnUpdate();
    }

    /// <summary>False once the base method has been called: most components need no fixed updates.</summary>
    internal bool HasFixedUpdate { get; private set; } = true;

    internal void FixedUpdate()
    {
        EnsureStarted();
        if (IsRunning && !IsPaused) OnFixedUpdate();
    }

    private void EnsureStarted()
    {
        if (_state != LifecycleState.Created) return;
        _state = LifecycleState.Started;
        OnStart();
    }

    /// <summary>Enters the next state on the way to the wanted one, and returns its method. Null if the wanted state is reached.</summary>
    private Action? AdvanceLifecycle()
    {
        bool shouldRun = _isEnabled && !_isDestroyed && Object.IsActiveInScene;
        if (shouldRun && _state == LifecycleState.New)
        {
            _state = LifecycleState.Created;
            return OnCreate;
        }
        if (shouldRun != IsRunning) return shouldRun ? BeginRunning() : EndRunning();
        if (!_isDestroyed || _state is LifecycleState.New or LifecycleState.Destroyed) return null;

        _state = LifecycleState.Destroyed;
        return OnDestroy;
    }

    private Action BeginRunning()
    {
        IsRunning = true;
        Stage.AddComponent(this);
        return OnEnable;
    }

    private Action EndRunning()
    {
        IsRunning = false;
        StopCoroutines();
        Stage.RemoveComponent(this);
        return OnDisable;
    }

    private void RunSafely(Action method)
    {
        try
        {
            method();
        }
        catch (Exception error)
        {
            HasFailed = true;
            Stage.Log.Exception(error, this);
        }
    }
}
