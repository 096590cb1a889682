/*
 * Checks the drawing layer of every costume, and the picture that a pooled body shows when its
 * actor changes. AddPooledBody builds a body from components that share one figure and one
 * identifier. Tests then set identifier.Current and read the name of the resulting picture through
 * BodyPictureName, without stepping the stage in between.
 */
using actor;
using core;
using pawn;

namespace outfit.tests;

/// <summary>How clothes are drawn on the bodies of people.</summary>
public sealed class CostumePictureTests : IDisposable
{
    private const int DindaId = 21;

    // The name lists the ids of the clothes that are worn in a new game.
    private const string PlayerPicture = "people/player/world-61-41-11-1";

    private readonly TestStage _testStage = new();

    public CostumePictureTests()
    {
        // The program has to run before the systems are loaded; the actors and the player's
        // clothes are used without starting a new game.
        _testStage.StartProgram();
        SystemRegistry.Load();
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Every_costume_is_drawn_on_the_layer_of_its_socket()
    {
        // Fails on a duplicate id in the table, and the look-up below fails on a costume that the
        // table lacks.
        var layers = GLOBAL.PersonPictures.Table.Costumes.ToDictionary(costume => costume.Id, costume => costume.Worn);
        // Sockets not named here are expected on the outer layer, so a new socket needs its own
        // arm unless it belongs there.
        Assert.All(_testStage.Stage.Content.All<CostumeData>(), costume => Assert.Equal(costume.socket switch
        {
            CostumeSocket.Rambut => CostumeLayer.Hair,
            CostumeSocket.Baju => CostumeLayer.Top,
            CostumeSocket.Terusan => CostumeLayer.Dress,
            CostumeSocket.Celana => CostumeLayer.Trousers,
            CostumeSocket.Rok => CostumeLayer.Skirt,
            CostumeSocket.KaosKaki => CostumeLayer.Socks,
            CostumeSocket.Sepatu => CostumeLayer.Shoes,
            _ => CostumeLayer.Outer,
        }, layers[costume.id]));
    }

    [Fact]
    public void Pooled_body_takes_the_look_of_its_current_actor()
    {
        (SceneObject body, ActorIdentifier identifier) = AddPooledBody();
        Assert.True(SystemLocator.ActorSystem.TryGetActor(DindaId, out IActor? dinda));

        identifier.Current = GLOBAL.Player;
        Assert.Equal(PlayerPicture, BodyPictureName(body));

        // Set directly after the player, so the look must be replaced and not merely filled in
        // once.
        identifier.Current = dinda;
        Assert.Equal("people/dinda/world", BodyPictureName(body));
    }

    [Fact]
    public void Body_returned_to_the_pool_keeps_its_last_look()
    {
        (SceneObject body, ActorIdentifier identifier) = AddPooledBody();

        identifier.Current = GLOBAL.Player;
        // Taking the actor away doesn't bring back the look of Mother that the body began with.
        identifier.Current = null;

        Assert.Equal(PlayerPicture, BodyPictureName(body));
    }

    /// <summary>Adds a body as it is in the pool: without an actor, and with the look of Mother.</summary>
    private (SceneObject Body, ActorIdentifier Identifier) AddPooledBody()
    {
        var identifier = new ActorIdentifier();
        var figure = new PersonFigure(GLOBAL.PersonPictures, "mama");
        SceneObject body = _testStage.Add("body");
        // Both renderers get the same figure and identifier, which ties a change of actor to the
        // picture that is checked.
        Component[] parts =
            [identifier, figure, new BodySpriteRender(figure, identifier), new CostumeRender(GLOBAL.PersonPictures, figure, identifier)];
        foreach (Component part in parts) body.Add(part);
        Assert.Equal("people/mama/world", BodyPictureName(body));
        return (body, identifier);
    }

    /// <summary>
    /// Children without a figure are skipped. Single also makes sure that there is exactly one
    /// figure, with one picture on its first limb.
    /// </summary>
    private static string BodyPictureName(SceneObject body) =>
        body.Children.Select(static child => child.Get<Figure>()).OfType<Figure>().Single().Limbs[0].Pictures.Single().Name;
}
