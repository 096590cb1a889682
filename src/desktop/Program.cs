using var machine = new Stage(new Machine { DataFolder = "" });
machine.Step(0);
