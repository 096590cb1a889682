using System.Numerics;
using engine.tests;
using environment;
using localization;

namespace core.tests;

public sealed class SceneDataTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public async Task Gates_and_distances_between_places_come_from_their_doors()
    {
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(_testStage.Folder, "places")).FullName, "places.json"), """
            [
              {
                "name": "Lane", "id": 1, "placeName": "Gang | Lane",
                "doors": [{ "to": "House", "at": [100, 50], "leads": "Up" }, { "to": "Square", "steps": 3 }],
              },
              { "name": "House", "id": 2, "placeName": "Rumah | House", "doors": [{ "to": "Lane" }] },
              { "name": "Square", "id": 3, "placeName": "Alun-Alun | Square", "doors": [{ "to": "Lane", "steps": 3 }] },
            ]
            """);
        ContentStore content =
            new ContentStore(_testStage.Folder, _testStage.Stage.Log).Kind<SceneData>("places").Value(BilingualText.Parse);
        Assert.Empty(await content.Load());
        SceneData lane = content.Get<SceneData>("Lane"), house = content.Get<SceneData>("House"), square = content.Get<SceneData>("Square");

        Assert.Equal(new Vector2(100, 26) / 25, lane.gatesDic[house]);
        Assert.Equal((0, 1, 4), (house.costDic[house], house.costDic[lane], house.costDic[square]));
    }
}
