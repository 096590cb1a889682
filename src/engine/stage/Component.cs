using System.Collections;

namespace engine;

/// <summary>
/// Behavior of a <see cref="SceneObject"/>. Lifecycle: created, enabled, started, updated (every frame), disabled, destroyed. A
/// component is created when its object first becomes active, and started just before its first update.
/// </summary>
public abstract class Component
{
    private enum Age { New, Created, Started, Destroyed }

    private Age _age;
    private bool _isEnabled = true;
    private bool _isEnded;
    private bool _isInMoment;
    private SceneObject? _object;

    public SceneObject Object =>
        _object ?? throw new InvalidOperationException($"{GetType().Name} has not been added to a scene object yet.");
    public Stage Stage => Object.Stage;
    public bool IsDestroyed => _isEnded;

    /// <summary>The component's own switch. It runs only while its object is active, too: see <see cref="IsRunning"/>.</summary>
    public bool IsEnabled
    {
        get => _isEnabled;
        set
        {
            _isEnabled = value;
            if (_object is not null) Refresh();
        }
    }

    public bool IsRunning { get; private set; }

    /// <summary>Stops fixed updates and coroutines. The component is still updated and drawn.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Whether a lifecycle method has thrown an exception, which is in the log.</summary>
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
    protected virtual void OnDestroy() { }

    /// <summary>
    /// Starts a coroutine and runs it up to its first wait. It stops when this component is disabled or destroyed.
    /// </summary>
    public Coroutine Run(IEnumerator routine, string? name = null)
    {
        if (!IsRunning) throw new InvalidOperationException($"{this} is not running, so it cannot start a coroutine.");
        return Stage.Routines.Run(routine, name ?? Coroutine.NameOf(routine), owner: this);
    }

    public void StopRoutines() => _object?.Stage.Routines.StopAllOf(this);

    /// <summary>Removes the component from its object and destroys it at once.</summary>
    public void Remove()
    {
        _object?.Remove(this);
        End();
    }

    public override string ToString() => $"{GetType().Name} of '{_object?.Name}'";

    internal void Join(SceneObject owner)
    {
        if (_object is not null) throw new InvalidOperationException($"{this} has already been added to an object.");
        _object = owner;
        Refresh();
    }

    /// <summary>Runs the lifecycle methods that lead to the state wanted by <see cref="IsEnabled"/> and by the object.</summary>
    internal void Refresh()
    {
        if (_isInMoment) return; // a change made inside a lifecycle method is applied when that has returned

        _isInMoment = true;
        while (NextMoment() is { } moment) Guarded(moment);
        _isInMoment = false;
    }

    internal void End()
    {
        _isEnded = true;
        Refresh();
    }

    internal void Update()
    {
        StartOnce();
        if (IsRunning) OnUpdate();
    }

    /// <summary>False once the base method has been called: most components need no fixed updates.</summary>
    internal bool HasFixedUpdate { get; private set; } = true;

    internal void FixedUpdate()
    {
        StartOnce();
        if (IsRunning && !IsPaused) OnFixedUpdate();
    }

    private void StartOnce()
    {
        if (_age != Age.Created) return;
        _age = Age.Started;
        OnStart();
    }

    private Action? NextMoment()
    {
        bool shouldRun = _isEnabled && !_isEnded && Object.IsActiveInScene;
        if (shouldRun && _age == Age.New)
        {
            _age = Age.Created;
            return OnCreate;
        }
        if (shouldRun != IsRunning) return shouldRun ? SwitchOn() : SwitchOff();
        if (!_isEnded || _age is Age.New or Age.Destroyed) return null;

        _age = Age.Destroyed;
        return OnDestroy;
    }

    private Action SwitchOn()
    {
        IsRunning = true;
        Stage.Join(this);
        return OnEnable;
    }

    private Action SwitchOff()
    {
        IsRunning = false;
        StopRoutines();
        Stage.Leave(this);
        return OnDisable;
    }

    private void Guarded(Action moment)
    {
        try
        {
            moment();
        }
        catch (Exception error)
        {
            HasFailed = true;
            Stage.Log.Exception(error, this);
        }
    }
}
