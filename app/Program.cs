using System;

Console.WriteLine("Vimbrel");
