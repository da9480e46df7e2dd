Console.WriteLine("Last Orders");
