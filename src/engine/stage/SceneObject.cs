using System.Numerics;

namespace engine;

/// <summary>
/// A thing in a scene: a name, a place and the components that make it what it is. Children move, hide and end with it.
/// World units; x runs to the right, y up.
/// </summary>
public sealed class SceneObject
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private bool _isActive = true;

    internal SceneObject(string name, Scene scene, SceneObject? parent)
    {
        Name = name;
        Scene = scene;
        Parent = parent;
        ObjectDisposedException.ThrowIf(parent is null ? !scene.IsLoaded : parent.IsDestroyed, this);
        Enter();
    }

    public string Name { get; set; }
    public Scene Scene { get; private set; }
    public Stage Stage => Scene.Stage;
    public SceneObject? Parent { get; }
    public IReadOnlyList<SceneObject> Children => _children;
    public IReadOnlyList<Component> Components => _components;
    public bool IsDestroyed { get; private set; }

    /// <summary>Place relative to the parent. The depth, z, only breaks ties; it never changes a size.</summary>
    public Vector3 LocalPosition
    {
        get;
        set
        {
            // The usual slip: a way of no length was brought to length 1. All that stands or walks near would be lost, too.
            if (!float.IsFinite(value.X + value.Y + value.Z)) throw new ArgumentException($"'{Name}' cannot stand at {value}.");
            field = value;
        }
    }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float LocalAngle { get; set; }
    public Vector2 LocalScale { get; set; } = Vector2.One;

    public Vector3 Position
    {
        get => Parent is null
            ? LocalPosition
            : new Vector3(Vector2.Transform(Flat(LocalPosition), Parent.ToWorld), Parent.Position.Z + LocalPosition.Z);
        set
        {
            if (Parent is null) LocalPosition = value;
            else if (Matrix3x2.Invert(Parent.ToWorld, out Matrix3x2 fromWorld))
            {
                LocalPosition = new Vector3(Vector2.Transform(Flat(value), fromWorld), value.Z - Parent.Position.Z);
            }
            // Else the parent has no size just now, and all places in it are one.
        }
    }

    /// <summary>Its <see cref="Position"/> without the depth.</summary>
    public Vector2 Foot => Flat(Position);

    /// <summary>Turns a point of this object into a point of the world.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            Matrix3x2 own = Matrix3x2.CreateScale(LocalScale);
            if (LocalAngle != 0) own *= Matrix3x2.CreateRotation(LocalAngle * (MathF.PI / 180)); // hardly anything is turned
            own.Translation = Flat(LocalPosition);
            return Parent is null ? own : own * Parent.ToWorld;
        }
    }

    /// <summary>
    /// Whether it wants to be active. It is so only as long as all its parents are, too: see <see cref="IsActiveInScene"/>.
    /// </summary>
    public bool IsActive
    {
        get => _isActive;
        set
        {
            if (_isActive == value || IsDestroyed) return;
            _isActive = value;
            if (Parent is null or { IsActiveInScene: true }) Refresh();
        }
    }

    public bool IsActiveInScene => _isActive && !IsDestroyed && (Parent is null || Parent.IsActiveInScene);

    public SceneObject AddChild(string name) => new(name, Scene, this);

    public T Add<T>(T component) where T : Component
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        _components.Add(component);
        component.Join(this);
        return component;
    }

    /// <summary>The first component of this kind, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component component in _components)
        {
            if (component is T wanted) return wanted;
        }
        return null;
    }

    /// <summary>Lets it outlive every change of scene.</summary>
    public void Persist()
    {
        if (Parent is not null)
        {
            throw new InvalidOperationException($"'{Name}' stands under '{Parent.Name}': only a thing at the top of a scene can be kept.");
        }
        Leave();
        MoveTo(Stage.Persistent);
        Enter();
    }

    /// <summary>Ends it after this frame. Until then it stays as it is.</summary>
    public void Destroy() => Stage.BuryLater(this);

    /// <summary>Ends it at once, children first.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;

        while (_children.Count > 0) _children[^1].DestroyNow();
        IsDestroyed = true;
        Leave(); // first: whoever hears of its end may end all that is still there
        while (_components.Count > 0)
        {
            Component last = _components[^1];
            _components.RemoveAt(_components.Count - 1);
            last.End();
        }
    }

    public override string ToString() => Name;

    internal void Remove(Component component) => _components.Remove(component);

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Y);

    private void Enter()
    {
        if (Parent is null) Scene.Enter(this);
        else Parent._children.Add(this);
    }

    private void Leave()
    {
        if (Parent is null) Scene.Exit(this);
        else Parent._children.Remove(this);
    }

    private void MoveTo(Scene scene)
    {
        Scene = scene;
        foreach (SceneObject child in _children) child.MoveTo(scene);
    }

    // By index: a component may add others while it is switched on.
    private void Refresh()
    {
        for (int i = 0; i < _components.Count; i++) _components[i].Refresh();
        for (int i = 0; i < _children.Count; i++) _children[i].Refresh();
    }
}
