using phone;
using save;

namespace userInterface;

/// <summary>Every panel and pop-up of the game, and how it is made. A new one is added here.</summary>
public static class ViewTemplates
{
    /// <summary>What <see cref="PanelLoader"/> can open.</summary>
    public static IReadOnlyDictionary<Type, Func<Kit, ContentView>> Panels { get; } = new Dictionary<Type, Func<Kit, ContentView>>
    {
        [typeof(HUD)] = static kit => new HUD(kit),
        [typeof(GamePlayMenu)] = static kit => new GamePlayMenu(kit),
        [typeof(SettingsMenu)] = static kit => new SettingsMenu(kit),
    };

    /// <summary>What <see cref="PopUpRegistry"/> can hand out.</summary>
    public static IReadOnlyDictionary<Type, Func<Kit, PopUpView>> PopUps { get; } = new Dictionary<Type, Func<Kit, PopUpView>>
    {
        [typeof(PopUpInfo)] = static kit => new PopUpInfo(kit),
        [typeof(PopUpQuestion)] = static kit => new PopUpQuestion(kit),
        [typeof(PopUpInputTextField)] = static kit => new PopUpInputTextField(kit),
        [typeof(PopUpMenuButton)] = static kit => new PopUpMenuButton(kit),
        [typeof(PopUpGetItem)] = static kit => new PopUpGetItem(kit),
        [typeof(UserFileView)] = static kit => new UserFileView(kit),
        [typeof(PopUpVersionUpdate)] = static kit => new PopUpVersionUpdate(kit),
        [typeof(PopUpBuffering)] = static kit => new PopUpBuffering(kit),
    };
}
