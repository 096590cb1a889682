/*
 * Collects up to 200 picture names once, then prepares these pictures on a new stage in each call,
 * so that none is ready from the call before.
 */
using BenchmarkDotNet.Attributes;

namespace bench;

/// <summary>Measures reading, rasterizing and packing 200 pictures of the UI: at most 1 s on 8 cores.</summary>
public class PictureBench
{
    private string[] _names = [];

    [GlobalSetup]
    public void FindPictures()
    {
        string content = new Platform { DataFolder = "" }.ContentFolder;
        // Makes names such as "ui/panel", relative and without extension. Items only fill what the
        // UI leaves of the 200.
        _names = [.. Directory.GetFiles(Path.Combine(content, "ui")).Concat(Directory.GetFiles(Path.Combine(content, "items")))
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(content, file), null)).Take(200)];
    }

    [Benchmark]
    public void Prepare()
    {
        var stage = new Stage(new Platform { DataFolder = "" });
        stage.Pictures.IsRendering = true;
        Task ready = stage.Pictures.Prepare(_names.Select(stage.Pictures.Get), pixelsPerUnit: 1);
        while (!ready.IsCompleted)
        {
            // Steps drive the preparation without advancing time; yielding lets background threads
            // run.
            stage.Step(0);
            Thread.Yield();
        }
    }
}
