Console.WriteLine("The stage is being built.");
