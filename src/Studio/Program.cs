Console.WriteLine("Kestrin");
