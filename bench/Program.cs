using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.NoEmit;

// `dotnet run -c Release --project bench` asks which benchmark to run. `-- --filter '*'` runs them all, and `-- tour 40` plays
// the game in its window, with 40 changes of place.
if (args is ["tour", var changes])
{
    bench.Tour.Play(int.Parse(changes));
    return;
}

// Runs in this process: the content folder is beside it, and a run takes seconds instead of minutes.
IConfig config = DefaultConfig.Instance.AddJob(Job.ShortRun.WithToolchain(InProcessNoEmitToolchain.Instance));
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, config);
