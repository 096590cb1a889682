using System.Collections;

namespace engine;

/// <summary>
/// What a scene object can do. Its moments come in this order: created, enabled, started, updated (every frame),
/// disabled, destroyed. It is created when its object first becomes active, and started just before its first update.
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

    /// <summary>Whether it wants to run. It does only while its object is active, too: see <see cref="IsRunning"/>.</summary>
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

    /// <summary>Its fixed steps and its routines stand still. It is updated all the same, and seen.</summary>
    public bool IsPaused { get; set; }

    /// <summary>One of its moments has failed, and the log says why.</summary>
    public bool HasFailed { get; private set; }

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnUpdate() { }

    /// <summary>
    /// Comes every 0.02 s of play, whatever the frame rate: for bodies and walking. Never call this one from your own: it is
    /// how a component says that it has nothing to do then, and it would not be asked again.
    /// </summary>
    protected virtual void OnFixedUpdate() => HasFixedUpdate = false;
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    /// <summary>
    /// Runs a routine up to its first wait, then further every frame. It ends with this component:
    /// as soon as that is disabled or destroyed.
    /// </summary>
    public Routine Run(IEnumerator routine, string? name = null)
    {
        if (!IsRunning) throw new InvalidOperationException($"{this} is not running, so it cannot run a routine.");
        return Stage.Routines.Run(routine, name ?? Routine.NameOf(routine), owner: this);
    }

    public void StopRoutines() => _object?.Stage.Routines.StopAllOf(this);

    /// <summary>Takes it off its object, at once.</summary>
    public void Remove()
    {
        _object?.Remove(this);
        End();
    }

    public override string ToString() => $"{GetType().Name} of '{_object?.Name}'";

    internal void Join(SceneObject owner)
    {
        if (_object is not null) throw new InvalidOperationException($"{this} cannot be added a second time.");
        _object = owner;
        Refresh();
    }

    /// <summary>Brings it, moment by moment, into the state that its own switch and its object ask for.</summary>
    internal void Refresh()
    {
        if (_isInMoment) return; // what is changed in one of its moments counts when that is over, or they would mix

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

    /// <summary>False as soon as it has turned out that it does nothing then, like most.</summary>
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
