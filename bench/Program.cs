using LastOrders.Bench;

int Number(int at, int otherwise) => args.Length > at ? int.Parse(args[at]) : otherwise;
string Word(int at, string otherwise) => args.Length > at ? args[at] : otherwise;

// One a line, new ones at the end. False is a failure.
(string Usage, string Purpose, Func<bool> Run)[] trials =
[
    ("bare [RUNS] [VENUES]", "what the game adds to the physics library; fails a tenth above what was reached, and when quiet frames allocate",
        () => BareSteps.Run(Number(1, 3), Word(2, "ModernBar,WallMart"))),
    ("weapons [NIGHTS] [NAMES]", "what a stroke with each of them does to a patron",
        () => Done(() => Weapons.Run(Number(1, 5), args[Math.Min(2, args.Length)..]))),
    ("throws [NIGHTS] [NAMES]", "what each of them does to a patron at whom it is thrown",
        () => Done(() => Throws.Run(Number(1, 6), args[Math.Min(2, args.Length)..]))),
    ("nights [COUNT] [SECONDS] [VENUE]", "hashes of all bodies: did a change change the game?",
        () => Done(() => NightHash.Run(Number(1, 3), Number(2, 120), Word(3, "ModernBar")))),
    ("company [GUESTS] [SECONDS] [LOST %] [SEED]", "a night together over a bad line: who sees what how late, and its cost",
        () => Done(() => NightsTogether.Run(Number(1, 1), Number(2, 60), Number(3, 10), Number(4, 5)))),
    ("lies [PACKETS]", "a guest who sends noise and false reports; fails if anybody believes one", () => Lies.Run(Number(1, 1_000_000))),
    ("visit [ADDRESS] [SECONDS] [falls]", "a guest without a window, who fights, or falls and waits for help",
        () => Done(() => Visitor.Run(Word(1, "127.0.0.1"), Number(2, 60), falls: args.Length > 3))),
    ("bar [SECONDS] [VENUE] [FIGHTS]", "brawls, frame by frame, and what the slow frames did",
        () => Done(() => BarNights.Run(Number(1, 30), Word(2, "ModernBar"), Number(3, 1)))),
    ("crowd [FIGHTERS] [SECONDS]", "a brawl of many", () => Done(() => Crowds.Run(Number(1, 12), Number(2, 20)))),
    ("figures [PEOPLE] [SECONDS]", "people who stand and people who are struck", () => Done(() => FigureSteps.Run(Number(1, 20), Number(2, 20)))),
    ("physics [THINGS] [SECONDS]", "loose things on a level of 20,000 triangles", () => Done(() => PhysicsSteps.Run(Number(1, 200), Number(2, 10)))),
    ("jams [COUNT] [GUESTS]", "random evenings on the navigation mesh: who gets stuck", () => Done(() => Jams.Run(Number(1, 100), Number(2, 12)))),
    ("record [SECONDS] [FILE.wav]", "what a player hears in a brawl", () => Done(() => Recording.Run(Number(1, 60), Word(2, "brawl.wav")))),
    ("reach [SEED] [MANNER] [VENUE] [THINGS] [NAME]",
        "how much of what lights up is had: 'floor', 'roughly', 'pushed', 'late', 'walking', 'ducking', 'brawl'; fails below 95 of 100",
        () => ReachShare.Run(Number(1, 3), Word(2, ""), Word(3, "ModernBar"), Number(4, 200), Word(5, ""))),
    ("strokes [NIGHTS] [THING]", "how often, how soon and how hard blows arrive, by distance",
        () => Done(() => Strokes.Run(Number(1, 5), args.Length > 2 ? args[2] : null))),
    ("guards [NIGHTS]", "whether raised arms stop every blow; fails if one gets through", () => Guards.Run(Number(1, 3))),
    ("shots [COUNT]", "so many in ten seconds, against the same bar before and after; fails at half as much again", () => Shots.Run(Number(1, 200))),
    ("pictures [FOLDER]", "what pictures lose on their way to the graphics card", () => Done(() => PackedPictures.Run(args.Length > 1 ? args[1] : "cast"))),
    ("ropes", "what ropes, cloth and whips cost beside six people; fails above their shares", Ropes.Run),
    ("world [ADDRESS] [ROOMS] [SECONDS]", "so many hosts, and guests who look for them, at a running service",
        () => Done(() => WorldAtOnce.Run(Word(1, "ws://localhost:7770"), Number(2, 1000), Number(3, 20)))),
    ("escapes [NIGHTS]", "which blows find somebody who steps aside, ducks or steps back", () => Done(() => Guards.RunEscapes(Number(1, 3)))),
    ("boss [COUNT] [FIRST] [tells|calm]", "nights that end with him, half of them with an accident, or none; fails if one has no end",
        () => BossNights.Run(Number(1, 20), Number(2, 1), Word(3, "") == "tells", Word(3, "") == "calm")),
    ("bosscost [SECONDS]", "a frame with him against one with three fighting patrons; fails if he costs more", () => BossNights.Compare(Number(1, 20))),
    ("evenings [COUNT] [PLAYERS] [FIRST] [VENUE]", "random evenings through all venues with all things; fails if anything breaks, has no end or grows",
        () => Evenings.Run(Number(1, 200), Number(2, 1), Number(3, 0), Word(4, ""))),
    ("falls [COUNT]", "people struck to the floor from all sides: who goes down like a plank", () => Done(() => Falls.Run(Number(1, 12)))),
    ("tour [VENUES]", "so many in a row in one window, with the street between: fails if memory or pictures pile up", () => Tour.Run(Number(1, 20))),
    ("footing [ROUNDS]", "which blows floor somebody, by where they land and how hard they are", () => Done(() => Footing.Run(Number(1, 1)))),
    ("budgets [VENUE]", "draw calls, triangles, size and loading of each place, full of people; fails above the limits",
        () => Budgets.Run(args.Length > 1 ? args[1] : null)),
    ("impacts [NIGHTS]", "what one sees of a jab, a swing and a thing in the hand, and how falls end", () => Done(() => Impacts.Run(Number(1, 6)))),
    ("brawls [MANNER] [VENUES] [NIGHTS] [FIRST]",
        "newcomer, attentive, hammering, hiding, guarding, idling, careful, thrower, dodger, dawdler, steady or quiet: how often he wins, and whether it is "
            + "a brawl; 'all' goes everywhere",
        () => Done(() => Brawls.Run(Word(1, "newcomer"), Word(2, "ModernBar"), Number(3, 20), Number(4, 1)))),
    ("brawl [MANNER] [VENUE] [NIGHTS] [FIRST]", "the part of one process in that",
        () => Done(() => Brawls.Play(Word(1, "newcomer"), Word(2, "ModernBar"), Number(3, 5), Number(4, 1)))),
    ("ownfalls [NIGHTS] [VENUE]", "what a player sees of his own knock-out, in each place", () => Done(() => OwnFalls.Run(Number(1, 6), Word(2, "")))),
    ("touches [PLACE] [MINUTES]", "calm patrons with a hand on something, within a minute; or those in so many minutes of a brawl",
        () => Done(() => Touches.Run(Word(1, ""), Number(2, 0)))),
    ("agree [SECONDS] [VENUE] [SEED]", "three fight in each place over a bad line: fails if anything is broken, torn or lies elsewhere for one of them",
        () => Agreements.Run(Number(1, 60), Word(2, ""), Number(3, 1))),
    ("welcome [VISITS]", "what a host notices of somebody who joins; fails if a frame takes longer than 10 ms", () => Welcomes.Run(Number(1, 2))),
    ("duels [COUNT] [FIRST]", "somebody careful against the sergeant at the two drawers", () => Done(() => Duels.Run(Number(1, 20), Number(2, 1)))),
    ("edges [COUNT]", "people floored beside counters and tables: who gets hold of them", () => Done(() => Falls.RunBesideEdges(Number(1, 30)))),
    ("each [FIRST] [COUNT] [VENUE]", "everything there is between two friends: used, thrown into faces, pulled out and eaten; fails if anything breaks",
        () => EachThing.Run(Number(1, 0), Number(2, 1000), Word(3, "ModernBar"))),
    ("lonely", "names that nothing reaches, and that aren't kept for anybody", Lonely.Run),
    ("drawing [VENUE]", "what a picture costs the game itself, without the driver's part, in each place full of people",
        () => PictureCosts.Run(Word(1, ""))),
    ("bodies [VENUE] [NIGHTS] [FIRST] [MANNER]",
        "feet that slide, limbs that jump, people who tremble, lie in the air or with a leg up, or crawl without their hips; 'all' goes everywhere",
        () => Done(() => Bodies.Run(Word(1, "all"), Number(2, 2), Number(3, 1), Word(4, "steady")))),
    ("seats [VENUE] [NAMES] [tells]", "what a stroke with each of them does to patrons where they sit and stand",
        () => Done(() => AtHisPlace.Run(Word(1, "ModernBar"), Word(2, "Chair").Split(','), tells: args.Length > 3))),
    ("sleeves [WALKS] [PLACE]", "striking along walls, posts and people: arms that get too long, and what stays caught behind",
        () => Done(() => Sleeves.Run(Number(1, 60), Word(2, "")))),
    ("tangles [VENUES] [FURNITURE] [FIRST] [MANNER]", "patrons thrown against furniture from all sides: how long their limbs stand in the wood",
        () => Done(() => Tangles.Run(Word(1, "ModernBar"), Word(2, ""), Number(3, 1), Word(4, "")))),
    ("stuck [VENUES] [NIGHTS] [FIRST] [MANNER]", "limbs that stand in furniture and walls in a brawl, and what their owners do; 'all' goes everywhere",
        () => Done(() => Stuck.Run(Word(1, "all"), Number(2, 3), Number(3, 1), Word(4, "steady")))),
    ("landings [NAMES] [HEIGHT]", "whether everybody's short blows find a player who just stands there, from 0 to 100 tall; fails if one misses",
        () => Landings.Run(Word(1, ""), Number(2, 50))),
];

foreach (var (usage, _, run) in trials)
    if (usage.Split(' ')[0] == args.FirstOrDefault()) return run() ? 0 : 1;

Console.WriteLine("What the game costs, and long trials: dotnet run -c Release --project bench -- …\n");
foreach (var (usage, purpose, _) in trials) Console.WriteLine($"  {usage,-36}{purpose}");
return args.Length > 0 ? 2 : 0;

static bool Done(Action trial)
{
    trial();
    return true;
}
