/*
 * Checks the difficulty of the fishing bar with simulated players, and that its simulation doesn't
 * depend on the frame rate. The constructor loads the content and takes the settings from it.
 * CreateCatch builds the hooked fish, and PercentCaught lets a SimulatedAngler fish for it many
 * times, each on a new FishingBar with its own seed. The angler sees the bar with a delay,
 * estimates where the net is going and decides in each frame whether to hold.
 */
using flows;
using item;

namespace minigame.tests;

/// <summary>
/// The fish and the net on the bar. Simulated players show how many of them catch a fish: a newcomer, who reacts late and aims badly,
/// and an experienced one.
/// </summary>
public sealed class FishingBarTests : IDisposable
{
    /// <summary>
    /// One cast is a quarter of a percent.
    /// </summary>
    private const int Casts = 400;

    // Waters for the first days, and for a player with a better rod.
    private const string Pond = "Kolam", Estuary = "Muara";

    private readonly TestStage _testStage = new();
    private readonly FishingData _settings;

    public FishingBarTests()
    {
        Task reading = _testStage.Stage.Content.AddKinds().Load();
        // Loading is finished here, before the settings are read, because a constructor can't
        // await it.
        _testStage.StepUntil(() => reading.IsCompleted);
        _settings = _testStage.Stage.Content.Get<FishingData>("Fishing");
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>
    /// The bounds are percentages and are included in the range. Lower chances for the same fish in
    /// a better quality reflect a harder fight.
    /// </summary>
    [Theory]
    [InlineData(Pond, "Wader", ItemQuality.Biasa, 70, 85)]
    [InlineData(Estuary, "Kakap", ItemQuality.Biasa, 30, 55)]
    [InlineData(Estuary, "Lobster", ItemQuality.Biasa, 10, 30)]
    [InlineData(Estuary, "Lobster", ItemQuality.Premium, 5, 25)]
    public void Most_newcomers_catch_the_first_fish_and_few_a_lobster(
        string water, string fishName, ItemQuality quality, int minPercent, int maxPercent) =>
        Assert.InRange(PercentCaught(CreateCatch(water, fishName, quality), SimulatedAngler.Newcomer), minPercent, maxPercent);

    [Theory]
    [InlineData(Pond, "Wader", ItemQuality.Biasa, 95, 100)]
    [InlineData(Estuary, "Kakap", ItemQuality.Biasa, 80, 100)]
    [InlineData(Estuary, "Lobster", ItemQuality.Biasa, 55, 85)]
    [InlineData(Estuary, "Lobster", ItemQuality.Premium, 25, 60)]
    public void Most_experienced_players_catch_any_fish_but_the_best_lobster(
        string water, string fishName, ItemQuality quality, int minPercent, int maxPercent) =>
        Assert.InRange(PercentCaught(CreateCatch(water, fishName, quality), SimulatedAngler.Experienced), minPercent, maxPercent);

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void Same_input_gives_the_same_fishing_result_at_any_frame_rate(int frameRate)
    {
        Catch hooked = CreateCatch(Pond, "Wader", ItemQuality.Biasa);
        // A run at 60 frames per second is the reference, and the results must be exactly equal,
        // without a tolerance.
        for (int seed = 0; seed < 20; seed++) Assert.Equal(PullAlternately(60, seed), PullAlternately(frameRate, seed));

        (float, float, float) PullAlternately(int framesInSecond, int seed)
        {
            var bar = new FishingBar(_settings, hooked, seed);
            // Plays 4 seconds and changes between holding and letting go six times a second.
            // Whole-number division puts the change at the same moments: each 10 frames at 60 per
            // second, 5 at 30 and 24 at 144.
            for (int frame = 0; frame < 4 * framesInSecond; frame++) bar.Advance(1f / framesInSecond, frame * 6 / framesInSecond % 2 == 0);
            return (bar.FishPosition, bar.NetCenter, bar.CatchProgress);
        }
    }

    /// <summary>
    /// The number of the cast seeds both the bar and the angler, so a percentage is the same on
    /// each run. The division rounds down: 301 of 400 gives 75.
    /// </summary>
    private int PercentCaught(Catch hooked, SimulatedAngler angler) =>
        Enumerable.Range(0, Casts).Count(seed => angler.Fish(new FishingBar(_settings, hooked, seed), new Random(seed))) * 100 / Casts;

    private Catch CreateCatch(string water, string itemName, ItemQuality quality)
    {
        ItemData item = _testStage.Stage.Content.Get<ItemData>(itemName);
        FishListContainer fishingWater = _testStage.Stage.Content.Get<FishListContainer>(water);
        // Takes the lowest of the tiers 1 to 4 that contains the item, and throws if the fish
        // doesn't live in this water.
        return new Catch(item, quality, Enumerable.Range(1, 4).First(tier => fishingWater.GetFishTier(tier).Contains(item)), IsFish: true);
    }

    /// <param name="DelayFrames">Reaction time in frames of 1/60 s.</param>
    /// <param name="ForesightSeconds">How many seconds ahead the player estimates the position of the net.</param>
    /// <param name="AimError">Aiming error, as a fraction of the bar.</param>
    private sealed record SimulatedAngler(int DelayFrames, float ForesightSeconds, float AimError)
    {
        private const float Frame = 1 / 60f;

        /// <summary>
        /// The newcomer reacts after 15 frames, or 0.25 s, and the experienced player after 12, or
        /// 0.2 s, while looking twice as far ahead.
        /// </summary>
        public static readonly SimulatedAngler Newcomer = new(15, 0.25f, 0.1f), Experienced = new(12, 0.5f, 0.02f);

        public bool Fish(FishingBar bar, Random random)
        {
            var positions = new List<(float Fish, float Net)>();
            float aim = 0;
            while (!bar.IsCaught && !bar.IsLost)
            {
                positions.Add((bar.FishPosition, bar.NetCenter));
                // The aim changes only each 20 frames, so an error lasts for a while instead of
                // averaging out. The sum of three random numbers less 1.5, doubled, lies between
                // -3 and 3 and mostly near 0; a newcomer is thus off by at most 0.3.
                if (positions.Count % 20 == 0)
                {
                    aim = AimError * (float)(random.NextDouble() + random.NextDouble() + random.NextDouble() - 1.5) * 2;
                }
                // With 20 positions and a delay of 15 this gives index 4, which is 15 frames older
                // than the newest at 19. Until enough frames have passed, the player sees the
                // first position.
                int index = Math.Max(1, positions.Count - DelayFrames) - 1;
                (float fish, float net) = positions[index];
                // At index 0 the position is compared with itself, which gives a speed of 0.
                float speed = (net - positions[Math.Max(0, index - 1)].Net) / Frame;
                // The player holds while the net is expected beyond the target, and so relies on
                // holding to lower NetCenter.
                bar.Advance(Frame, isHolding: net + speed * ForesightSeconds > fish + aim);
            }
            return bar.IsCaught;
        }
    }
}
