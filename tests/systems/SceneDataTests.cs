using System.Numerics;
using engine.tests;

namespace core.tests;

public sealed class SceneDataTests : IDisposable
{
    private readonly QuietStage _quiet = new();

    public void Dispose() => _quiet.Dispose();

    [Fact]
    public async Task Places_know_the_gates_to_each_other()
    {
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(_quiet.Folder, "places")).FullName, "places.json"), """
            [
              { "name": "Area 1", "id": 1, "placeName": { "group": "Places", "keyID": 1, "name": "Gang Kenanga" }, "gatesDic": { "Rumah Ibu": [3, 4] }, "lockDefault": true, "defaultLockReason": "Banjir" },
              { "name": "Rumah Ibu", "id": 2, "placeName": { "group": "Places", "keyID": 2, "name": "Rumah Ibu" }, "gatesDic": { "Area 1": [0, 1] }, "costDic": { "Area 1": 5 } },
            ]
            """);
        ContentStore content = new ContentStore(_quiet.Folder, _quiet.Stage.Log).Kind<SceneData>("places");
        Assert.Empty(await content.Load());
        SceneData lane = content.Get<SceneData>("Area 1"), house = content.Get<SceneData>("Rumah Ibu");

        Assert.Equal(new Vector2(3, 4), lane.gatesDic[house]);
        Assert.Equal(5, house.costDic[lane]);

        lane.ResetLock();
        house.ResetLock();
        Assert.Equal((true, "Banjir"), (lane.isLock, lane.lockReason));
        Assert.Equal((false, ""), (house.isLock, house.lockReason));
    }
}
