/*
 * Checks how the portrait swaps pictures that take some steps to render. Both tests turn rendering
 * on before the first Draw, request pictures, and step the stage until the pixels are there. The
 * first picture is exposed before it is rendered, whereas a later one replaces a finished picture
 * only when it is ready.
 */
using actor;
using core;

namespace outfit.tests;

/// <summary>The portrait of the player character, which is rendered in the background.</summary>
public sealed class PlayerAvatarViewTests : IDisposable
{
    private const string WhiteDress = "Gaun Putih", WhiteDressPicture = "people/player/Malu-66-24-1";

    private readonly TestStage _testStage = new();

    public PlayerAvatarViewTests()
    {
        _testStage.StartProgram();
        SystemRegistry.Load();
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Portrait_shows_the_latest_of_two_requested_pictures()
    {
        _testStage.Stage.Pictures.IsRendering = true;
        var portrait = new PlayerAvatarView();
        portrait.Draw(Expression.Senang);
        portrait.Draw(_testStage.Stage.Content.Get<Outfit>(WhiteDress), Expression.Malu);
        Assert.False(portrait.Source!.Picture.HasPixels); // not rendered yet

        // Reads Source anew on every step, so the wait follows the portrait if it changes its
        // source.
        _testStage.StepUntil(() => portrait.Source.Picture.HasPixels);
        Assert.Equal(WhiteDressPicture, portrait.Source.Picture.Name);
    }

    [Fact]
    public void Portrait_keeps_its_old_picture_until_the_new_one_is_rendered()
    {
        _testStage.Stage.Pictures.IsRendering = true;
        var portrait = new PlayerAvatarView();
        portrait.Draw(_testStage.Stage.Content.Get<Outfit>(WhiteDress), Expression.Malu);
        _testStage.StepUntil(() => portrait.Source!.Picture.HasPixels);

        portrait.Draw(Expression.Sedih);
        // Checked without a step in between: the request alone must not change what is shown.
        Assert.Equal(WhiteDressPicture, portrait.Source!.Picture.Name);
        _testStage.StepUntil(() => portrait.Source.Picture.Name != WhiteDressPicture);
        // The name has just changed, so the new picture must have its pixels at the moment of the
        // swap, or the portrait would be blank for a while.
        Assert.True(portrait.Source.Picture.HasPixels);
    }
}
