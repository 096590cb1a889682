namespace engine;

/// <summary>One picture in the world. The drawing's 0,0 stands where its object stands.</summary>
public sealed class Sprite : Thing
{
    /// <summary>Without one it is not seen, but can still be touched.</summary>
    public Picture? Picture { get; set; }

    internal override void Draw(DrawList list, in View view)
    {
        if (Picture is not null) Draw(Picture, list, view, ToPixels(view));
    }
}
