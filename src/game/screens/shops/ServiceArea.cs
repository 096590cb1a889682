namespace screens;

/// <summary>The area beside a <see cref="KeeperView"/> or a dummy, for goods or trainings. What it contains fills it.</summary>
internal sealed class ServiceArea : Element
{
    public ServiceArea()
    {
        X = 728;
        Y = 144;
        Width = 1120;
        Height = 896;
    }
}
