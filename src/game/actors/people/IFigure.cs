namespace actor;

/// <summary>What can be seen walking about in the world. It looks to the left unless it is told otherwise.</summary>
public interface IFigure
{
    bool IsWalking { get; set; }
    bool LooksRight { get; set; }
}
