namespace userInterface;

/// <summary>
/// Base class of views that show a single value as an icon, and are hidden without one. Subclasses set the icon. Not used by the game.
/// </summary>
public abstract class ItemView<T> : Element
{
    protected ItemView()
    {
        IsVisible = false;
        Children = [new UIButton { Clicked = Click, Children = [Icon] }];
    }

    public event Action<ItemView<T>>? OnClick;

    public T? Current { get; private set; }
    protected Image Icon { get; } = new();

    public virtual void Set(T? value)
    {
        if (value is null)
        {
            Unset();
            return;
        }
        Current = value;
        IsVisible = true;
    }

    public virtual void Unset()
    {
        Current = default;
        IsVisible = false;
    }
    public virtual void Click() => OnClick.RaiseSafely(this, Stage.Current.Log);
}
