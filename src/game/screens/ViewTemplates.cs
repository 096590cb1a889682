/*
 * Lists the views that can be created, each as a pair of its type and a lambda that receives a
 * Kit. Reading the tables builds no view; that happens when a lambda is invoked. The compiler
 * checks that a lambda returns a ContentView or a PopUpView, but not that it returns the type used
 * as its key, so a new entry needs the same class on both sides. Kinds is computed once from
 * Panels, which must therefore be declared before it, and a panel added there gets its name
 * without further work. CreateSystem passes on Panels and PopUps, but not Kinds.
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

/// <summary>Registers all panels and pop-ups of the game with their factories. Add new ones here.</summary>
public abstract class ViewTemplates : INamedKinds
{
    /// <summary>The panels that <see cref="PanelLoader"/> can open.</summary>
    public static IReadOnlyDictionary<Type, Func<Kit, ContentView>> Panels { get; } = new Dictionary<Type, Func<Kit, ContentView>>
    {
        [typeof(HUD)] = static kit => new HUD(kit),
        [typeof(GamePlayMenu)] = static kit => new GamePlayMenu(kit),
        [typeof(InventoryPanel)] = static kit => new InventoryPanel(kit),
        [typeof(DefaultShopPanel)] = static kit => new DefaultShopPanel(kit),
        [typeof(OutfitShopPanel)] = static kit => new OutfitShopPanel(kit),
        [typeof(WorkShopPanel)] = static kit => new WorkShopPanel(kit),
        [typeof(SkillActivity)] = static kit => new SkillActivity(kit),
        [typeof(DressPanel)] = static kit => new DressPanel(kit),
        [typeof(PlayerStatPanel)] = static kit => new PlayerStatPanel(kit),
        [typeof(RoomEditorUI)] = static kit => new RoomEditorUI(kit),
        [typeof(RecipePanel)] = static kit => new RecipePanel(kit),
        [typeof(GoToMinigamePanel)] = static kit => new GoToMinigamePanel(kit),
        [typeof(SettingsMenu)] = static kit => new SettingsMenu(kit),
        [typeof(BugReport)] = static kit => new BugReport(kit),
        [typeof(MapView)] = static kit => new MapView(kit),
        [typeof(DailyRewardPanel)] = static kit => new DailyRewardPanel(kit),
        [typeof(PhoneUINpc)] = static kit => new PhoneUINpc(kit),
        [typeof(ChatPanel)] = static kit => new ChatPanel(kit),
        [typeof(QuestPanel)] = static kit => new QuestPanel(kit),
        [typeof(GalleryView)] = static kit => new GalleryView(kit),
        [typeof(ConsolePanel)] = static kit => new ConsolePanel(kit),
    };

    /// <summary>The panels by the name of their class, which content uses.</summary>
    public static IReadOnlyDictionary<string, Type> Kinds { get; } = Panels.Keys.ToDictionary(static type => type.Name);

    /// <summary>The pop-ups that <see cref="PopUpRegistry"/> can create.</summary>
    public static IReadOnlyDictionary<Type, Func<Kit, PopUpView>> PopUps { get; } = new Dictionary<Type, Func<Kit, PopUpView>>
    {
        [typeof(PopUpInfo)] = static kit => new PopUpInfo(kit),
        [typeof(PopUpQuestion)] = static kit => new PopUpQuestion(kit),
        [typeof(PopUpInputTextField)] = static kit => new PopUpInputTextField(kit),
        [typeof(PopUpMenuButton)] = static kit => new PopUpMenuButton(kit),
        [typeof(PopUpGetItem)] = static kit => new PopUpGetItem(kit),
        [typeof(PopUpFailAntagonistQuest)] = static kit => new PopUpFailAntagonistQuest(kit),
        [typeof(PopUpCostumePoint)] = static kit => new PopUpCostumePoint(kit),
        [typeof(UserFileView)] = static kit => new UserFileView(kit),
        [typeof(PopUpVersionUpdate)] = static kit => new PopUpVersionUpdate(kit),
        [typeof(PopUpBuffering)] = static kit => new PopUpBuffering(kit),
    };

    /// <summary>
    /// Panels and PopUps differ in the result type of their lambdas, so a view has to be entered in
    /// the table that fits its base class. The home argument is the type HUD, which is also a key
    /// in Panels; removing that entry would still compile, yet leave the type given here without a
    /// factory.
    /// </summary>
    public static UISystem CreateSystem() => new(Panels, PopUps, home: typeof(HUD));
}
