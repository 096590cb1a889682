/*
 * Maps the type of each view to a lambda that builds it from a theme, so that no view is built
 * until its lambda is called. CreateSystem hands both tables to the UISystem, while Kinds lets
 * content name a panel by its class. Static initializers run from top to bottom, and Kinds is made
 * from the keys of Panels, so Panels has to stay above it. Kinds drops the namespace: two panels
 * with the same class name in different namespaces would make ToDictionary throw. A type entered
 * twice in Panels or PopUps raises no error, and the later lambda wins.
 */
using environment;
using item;
using minigame;
using online;
using outfit;
using phone;
using player;
using relation;
using save;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>
/// Registers all panels and pop-ups of the game with their factories. Add new ones here. Not a static class, since
/// <c>TypeOf.Parse</c> takes it as a type argument to find a panel by name.
/// </summary>
public abstract class ViewFactories : INamedKinds
{
    /// <summary>The panels that <see cref="PanelLoader"/> can open.</summary>
    public static IReadOnlyDictionary<Type, Func<UITheme, ContentView>> Panels { get; } = new Dictionary<Type, Func<UITheme, ContentView>>
    {
        [typeof(HUD)] = static theme => new HUD(theme),
        [typeof(GamePlayMenu)] = static theme => new GamePlayMenu(theme),
        [typeof(InventoryPanel)] = static theme => new InventoryPanel(theme),
        [typeof(DefaultShopPanel)] = static theme => new DefaultShopPanel(theme),
        [typeof(OutfitShopPanel)] = static theme => new OutfitShopPanel(theme),
        [typeof(WorkShopPanel)] = static theme => new WorkShopPanel(theme),
        [typeof(SkillActivity)] = static theme => new SkillActivity(theme),
        [typeof(DressPanel)] = static theme => new DressPanel(theme),
        [typeof(PlayerStatPanel)] = static theme => new PlayerStatPanel(theme),
        [typeof(RoomEditorUI)] = static theme => new RoomEditorUI(theme),
        [typeof(RecipePanel)] = static theme => new RecipePanel(theme),
        [typeof(GoToMinigamePanel)] = static theme => new GoToMinigamePanel(theme),
        [typeof(SettingsMenu)] = static theme => new SettingsMenu(theme),
        [typeof(BugReport)] = static theme => new BugReport(theme),
        [typeof(MapView)] = static theme => new MapView(theme),
        [typeof(DailyRewardPanel)] = static theme => new DailyRewardPanel(theme),
        [typeof(PhoneUINpc)] = static theme => new PhoneUINpc(theme),
        [typeof(ChatPanel)] = static theme => new ChatPanel(theme),
        [typeof(QuestPanel)] = static theme => new QuestPanel(theme),
        [typeof(GalleryView)] = static theme => new GalleryView(theme),
        [typeof(ConsolePanel)] = static theme => new ConsolePanel(theme),
    };

    /// <summary>The panels, but not the pop-ups, by the name of their class, which content uses.</summary>
    public static IReadOnlyDictionary<string, Type> Kinds { get; } = Panels.Keys.ToDictionary(static type => type.Name);

    /// <summary>The pop-ups that <see cref="PopUpRegistry"/> can create.</summary>
    public static IReadOnlyDictionary<Type, Func<UITheme, PopUpView>> PopUps { get; } = new Dictionary<Type, Func<UITheme, PopUpView>>
    {
        [typeof(PopUpInfo)] = static theme => new PopUpInfo(theme),
        [typeof(PopUpQuestion)] = static theme => new PopUpQuestion(theme),
        [typeof(PopUpInputTextField)] = static theme => new PopUpInputTextField(theme),
        [typeof(PopUpMenuButton)] = static theme => new PopUpMenuButton(theme),
        [typeof(PopUpGetItem)] = static theme => new PopUpGetItem(theme),
        [typeof(PopUpFailAntagonistQuest)] = static theme => new PopUpFailAntagonistQuest(theme),
        [typeof(PopUpCostumePoint)] = static theme => new PopUpCostumePoint(theme),
        [typeof(UserFileView)] = static theme => new UserFileView(theme),
        [typeof(PopUpVersionUpdate)] = static theme => new PopUpVersionUpdate(theme),
        [typeof(PopUpBuffering)] = static theme => new PopUpBuffering(theme),
    };

    /// <summary>
    /// Each call makes a new UISystem, but all of them get the same two table objects. HUD is
    /// passed as a type, not as an instance, and its factory is the entry in Panels, so keep the
    /// two together when replacing it. If an initializer of this class fails, the exception
    /// surfaces as a TypeInitializationException at the first use of a table, for instance here,
    /// and again at each later use.
    /// </summary>
    public static UISystem CreateSystem() => new(Panels, PopUps, hudType: typeof(HUD));
}
