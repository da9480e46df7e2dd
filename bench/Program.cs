using LastOrders.Bench;

int Number(int at, int otherwise) => args.Length > at ? int.Parse(args[at]) : otherwise;

switch (args.FirstOrDefault())
{
    case "evenings": Evenings.Run(Number(1, 100), Number(2, 12)); break;
    case "fights": Fights.Run(Number(1, 100), Number(2, 0)); break;
    case "physics": PhysicsSteps.Run(Number(1, 200), Number(2, 10)); break;
    case "bar": BarNights.Run(Number(1, 30)); break;
    case "idle": Idlers.Run(Number(1, 10_000)); break;
    case "record": Recording.Run(Number(1, 60), args.Length > 2 ? args[2] : "brawl.wav"); break;
    case "restless": RestlessNights.Run(Number(1, 60), Number(2, 1)); break;
    case "figures": FigureSteps.Run(Number(1, 20), Number(2, 20)); break;
    case "bare": return BareSteps.Run(Number(1, 3), Number(2, int.MaxValue), Number(3, int.MaxValue)) ? 0 : 1;
    case "crowd": Crowds.Run(Number(1, 12), Number(2, 20)); break;
    case "visit": Visitor.Run(args.Length > 1 ? args[1] : "127.0.0.1", Number(2, 60), falls: args.Length > 3); break;
    case "lies": return Lies.Run(Number(1, 1_000_000)) ? 0 : 1;
    case "company": NightsTogether.Run(Number(1, 1), Number(2, 60), Number(3, 10)); break;
    case "nights": NightHash.Run(Number(1, 3), Number(2, 120)); break;
    case "weapons": Weapons.Run(Number(1, 5), args[Math.Min(2, args.Length)..]); break;
    default:
        Console.WriteLine("evenings [count] [guests]: random evenings on the navigation mesh");
        Console.WriteLine("bar [seconds]: a brawl in the first bar, frame by frame");
        Console.WriteLine("idle [count]: objects that only exist");
        Console.WriteLine("record [seconds] [file]: what a player hears in a brawl, as a WAV file");
        Console.WriteLine("restless [minutes] [seed]: nights with random keys; nothing may break or grow");
        Console.WriteLine("fights [count] [first]: random players against the bar's guests");
        Console.WriteLine("physics [things] [seconds]: steps with loose things on a level of 20,000 triangles");
        Console.WriteLine("bare [nights] [limit] [limit]: what the game adds to the physics library; fails above so many hundredths, in a fight and in a still room");
        Console.WriteLine("company [guests] [seconds] [lost %]: a night played together over a bad line: who sees what how late, and what it costs");
        Console.WriteLine("lies [packets]: a guest who sends noise, damaged packets and false reports; fails if anybody believes one");
        Console.WriteLine("visit [address] [seconds] [falls]: a guest without a window, who fights, or falls and waits for help");
        Console.WriteLine("crowd [fighters] [seconds]: a brawl of many");
        Console.WriteLine("nights [count] [seconds]: hashes of all bodies, to see whether a change changes the game");
        Console.WriteLine("figures [people] [seconds]: steps with people who stand and people who are struck");
        Console.WriteLine("weapons [nights] [names]: what a stroke with each of them does to a patron");
        break;
}
return 0;
