using System.Collections;
using audio;
using engine.tests;
using gameEvent;
using tovarine.util;
using userInterface;

namespace core.tests;

public sealed class AppTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly List<string> _told = [];

    public void Dispose() => _quiet.Dispose();

    [Theory]
    [InlineData(false, "masih dibereskan")]
    [InlineData(true, "ada yang tidak beres")]
    public void However_a_new_game_goes_she_is_never_left_in_the_dark(bool isFlooded, string told)
    {
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("newGame"));
        var village = new Village(isFlooded);
        PlayIn(village);

        GLOBAL.App.PlayNewGame("Ayu");
        GLOBAL.App.PlayNewGame("Ayu"); // she is already on her way
        GLOBAL.App.ToMainMenu();
        _quiet.StepUntil(() => _quiet.Has("ok"));
        new Hand(_quiet).Strike(Key.Enter);

        Assert.True(_quiet.Has("newGame"));
        // Fails on no message as well as on a second one, such as for an error while clearing up.
        Assert.Contains(told, Assert.Single(_told));
        // The second call to start a game must not have reached the systems.
        Assert.Equal(1, village.Games);
    }

    private void PlayIn(Village village)
    {
        EVENT.Create();
        EVENT.Register<ShowMessageRequest>(request => _told.Add(request.info));
        RoutineRunner.Run(SystemRegistry.Initialize([new AudioSystem(), new UISystem(), village]), "systems");
    }

    private sealed class Village(bool isFlooded) : IGameSystem
    {
        public string Alias => "Village";
        public int Games { get; private set; }

        /// <summary>
        /// An empty sequence is finished at its first step.
        /// </summary>
        public IEnumerator Initialize() => Enumerable.Empty<object>().GetEnumerator();

        public void NewGame()
        {
            Games++;
            if (!isFlooded) return;

            // Raised before the throw, so nothing here lowers the overlay again.
            BusyOverlayRequest.Raise(true);
            throw new InvalidOperationException("The village is flooded.");
        }

        public void Clear()
        {
            // Clearing up fails too, so the way back to the menu must not depend on it.
            if (isFlooded) throw new InvalidOperationException("The village is still flooded.");
        }
    }
}
