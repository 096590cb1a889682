using var stage = new Stage(new Machine { DataFolder = "" });
stage.Step(0);
