using var stage = new Stage(Machine.ForPlayer("Pelundi"));
try
{
    using var window = new GameWindow(stage, "Pelundi");
    window.Play();
    return 0;
}
catch (NoScreenException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
