Console.WriteLine("Kestrin's server");
