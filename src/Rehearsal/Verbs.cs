using System.Globalization;
using LastOrders.Content;

namespace LastOrders.Rehearsals;

/// <param name="Usage">Its name and what has to stand after it, as it is written: "hold KEY SECONDS".</param>
/// <param name="Do">Gets the words after the name.</param>
public sealed record Verb(string Usage, string Purpose, Action<Script, string[]> Do)
{
    public string Name { get; } = Usage.Split(' ')[0];
    public int Words { get; } = Usage.Split(' ').Length;

    /// <summary>Pictures are drawn a little before, so that light has settled.</summary>
    public bool TakesPictures { get; init; }
}

/// <summary>What can be written into a <see cref="Script"/>. Whoever builds something that has to be seen adds a line for it.</summary>
public static class Verbs
{
    /// <summary>One a line, new ones at the end.</summary>
    public static readonly Verb[] All =
    [
        new("press KEY", "W, MouseLeft, PadSouth…", static (_, w) => Input.Press(One<Key>(w[0]))),
        new("release KEY", "", static (_, w) => Input.Release(One<Key>(w[0]))),
        new("tap KEY", "as short as a click gets", static (_, w) => Input.Tap(One<Key>(w[0]))),
        new("hold KEY SECONDS", "", Hold),
        new("mouse RIGHT DOWN", "pixels", static (_, w) => Input.MoveMouse(Number(w[0]), Number(w[1]))),
        new("axis AXIS VALUE", "of the gamepad: LeftX 0.5", static (_, w) => Input.SetAxis(One<PadAxis>(w[0]), Number(w[1]))),
        new("be NAME", "Todd, Kai, Paloma, Tracy; while a place is open it takes three seconds", static (_, w) => Be(w[0])),
        new("at X Z DEGREES", "the player stands there", static (_, w) => Stand(Number(w[0]), Number(w[1]), Number(w[2]))),
        new("look NAME", "at a person's face, or at the last thing of that name", static (_, w) => Gaze.LookAt(Middle(w[0]))),
        new("look X Y Z", "", static (_, w) => Gaze.LookAt(new(Number(w[0]), Number(w[1]), Number(w[2])))),
        new("thing NAME RIGHT UP AHEAD", "a new one, seen from the player; UP from the floor",
            static (_, w) => Put(w[0], new(Number(w[1]), Number(w[2]), Number(w[3])))),
        new("give HAND NAME", "a new one, left or right; to a guest one that is there", static (_, w) => Give(w[0], w[1])),
        new("gesture HAND GESTURE", "", static (_, w) => Player.handGesture!.Apply(One<GestureHand>(w[0]), One<HandGestures>(w[1]))),
        new("shot FILE.png", "", static (script, w) => script.Shoot(w[0])) { TakesPictures = true },
        new("strip NAME COUNT SECONDS", "so many pictures, so far apart: NAME-00.png…", Strip) { TakesPictures = true },
        new("view X Y Z YAW PITCH", "flies there, without a body",
            static (_, w) => FreeCamera.Place(new(Number(w[0]), Number(w[1]), Number(w[2])), Number(w[3]), Number(w[4]))),
        new("view player", "", static (_, _) => FreeCamera.Leave()),
        new("rehearse MANNER", "somebody plays: hammering, careful, thrower, dodger, dawdler; or stop", static (_, w) => Rehearse(w[0], false)),
        new("rehearse MANNER pad", "with a gamepad", static (_, w) => Rehearse(w[0], true)),
        new("visit PLACE", "whoever plays by himself takes its door, from the street", static (_, w) => Scenes.Find<Rehearsal>()!.venue = One<GameScene>(w[0])),
        new("show NAME", "in the showroom", static (_, w) => Scenes.Find<Stand>()!.Show(w[0])),
        new("trick NAME", "in the showroom: what one of its buttons does",
            static (_, w) => Scenes.Find<Stand>()!.Do(Scenes.Find<Stand>()!.Tricks.First(trick => trick.Name == w[0].Replace('_', ' ')))),
        new("still", "the showroom's camera stands, and its list of buttons is gone", static (_, _) => Scenes.Find<Stand>()!.KeepStill()),
        new("go PLACE", "MainMenu, ModernBar…; takes some seconds", static (_, w) => SceneLoader.LoadScene(One<GameScene>(w[0]), 0)),
        new("stay", "the window stays open after the last line", static (script, _) => script.Stays = true),
        new("face NAME DISTANCE", "he stands before the player, ready to fight, but doesn't begin", static (_, w) => Sparring.Face(Patron(w[0]), Number(w[1]))),
        new("meet NAME DISTANCE", "he stands before the player, and has nothing against him",
            static (_, w) => Sparring.Face(Patron(w[0]), Number(w[1]), fights: false)),
        new("beat NAME", "to the floor and out of the fight", static (_, w) => Sparring.Beat(Patron(w[0]))),
        new("strike NAME CLIP", "he strikes the player: Haymaker, PunchHookR, KickFrontR…", static (_, w) => Sparring.Strike(Patron(w[0]), w[1])),
        new("floor", "the player is knocked out", static (_, _) => Player.DealLethalDamage()),
        new("end NIGHT", "won or lost", static (_, w) => End(w[0] == "won")),
        new("say NAME NUMBER", "one of his lines, from 0", static (_, w) => Say(w[0], int.Parse(w[1]))),
        new("cursor RIGHT DOWN", "shares of the window: 0.4 0.5", static (_, w) => Input.Pointer = new(Number(w[0]), Number(w[1]))),
        new("type TEXT", "as the keyboard writes it; _ is a space",
            static (_, w) => { foreach (var letter in w[0].Replace('_', ' ').EnumerateRunes()) Input.Type(letter); }),
        new("wheel STEPS", "negative is down", static (_, w) => Input.Scroll(Number(w[0]))),
        new("page NAME", "of the phone, which has to be open: Settings, Travel, Avatar…",
            static (_, w) => Player.phoneMenu!.SwitchMenu(One<PhoneMenuType>(w[0]))),
        new("page NAME PART", "Avatar Accessories, Avatar UnlockList", static (_, w) => OpenPart(One<PhoneMenuType>(w[0]), One<PhoneSubMenuType>(w[1]))),
        new("wear KIND NUMBER", "bracelet, ring, watch, bandage, tatto; from 0",
            static (_, w) => Player.costumization!.SelectCustomizeItem(One<CustomizationItemsType>(w[0]), int.Parse(w[1]))),
        new("anger NAME", "he begins to fight, as if it was his turn", static (_, w) => GameManager.instance!.Quarrel.MakeEnemyAggressive(Patron(w[0]))),
        new("invite NUMBER", "a patron by his place in the list: he walks in to where he belongs",
            static (_, w) => GameManager.instance!.Waves.spawnEnemyWalkIn(int.Parse(w[0]), false)),
        new("language NAME", "German, Japanese…", static (_, w) => YOX_LanguageSystem.ChangeLanguage(One<LanguageSetting>(w[0]))),
        new("view NAME DISTANCE", "his face, from so far before it and a little from the side", static (_, w) => ViewFace(w[0], Number(w[1]))),
        new("dress NAME THING", "a patron, or the player: a hat, glasses, a cigar", static (_, w) => Dress(w[0], w[1])),
        new("enchant NAME", "the last potion of that name glows, and works; a Donut, too", static (_, w) => Enchant(w[0])),
        new("tie THING NAME LIMB", "something sticky to a patron: Balloon Otis torso", static (_, w) => Catalogue.Named(w[0])
            .Make(Person(w[1]).getBodyByName(w[2])!.Object.ToWorld(new(0, 0.3f, 0)), Quaternion.Identity)),
        new("discover MOVE", "the player has pulled it off: Skillz, Batz…; or all", static (_, w) => Discover(w[0])),
        new("undress", "the player loses what he has on his head", static (_, _) => BaseWearable.Of(Player).ToList().ForEach(static worn => worn.TakeItOff())),
        new("mark SHAPE SIZE", "Splat, Hole, Bruise, Stamp…, on whatever the player looks at", static (_, w) => Mark(One<DecalShape>(w[0]), Number(w[1]))),
        new("photo NAME FILE.jpg", "from now on he has that face; before the place opens", static (_, w) => PutOnFace(w[0], w[1])),
        new("stall NAME", "the player tries to win: striker, darts, hoops, ducks, water, teeth, archery, whack",
            static (_, w) => Scenes.Add(new SceneObject("visitor", new FairVisitor(w[0])))),
        new("tie NAME", "to the wheel at the fair; he has to be awake: anger him first", static (_, w) => Scenes.Find<TurningWheel>()!.Tie(Patron(w[0]))),
        new("boss", "everybody has gone home, and he is announced", static (_, _) => Sparring.CallBoss()),
        new("boss PART", "loses it: head, body, leftArm, rightArm, legs, camera, siren", static (_, w) => Sparring.Break(One<DestructibleBodyPartType>(w[0]))),
        new("until NAME SECONDS", "the lines below wait for a state, a place or a friend, at most so long: GameEnd, SaloonBar, Kai",
            static (script, w) => script.WaitFor(() => IsNow(w[0]), Number(w[1]))),
        new("middle", "the player stands where the fights are, in the middle", static (_, _) => StandIn(GameManager.instance!.boundFightArea!)),
        new("view NAME DISTANCE DEGREES", "all of him from a side: 0 is his front, 90 his right", static (_, w) => ViewBody(w[0], Number(w[1]), Number(w[2]))),
        new("view NAME LIMB DISTANCE DEGREES", "one limb of his: Kai rHand 2 -45",
            static (_, w) => View(Person(w[0]), Person(w[0]).animator!.Bone(w[1]).Position, Number(w[2]), Number(w[3]))),
        new("above HEIGHT YAW", "looks down at the player from so far over the floor, wherever he goes",
            static (_, w) => FreeCamera.Place(default, Number(w[1]), 48).above = Number(w[0])),
        new("fell NAME", "he knocks the player out, whatever his arms do", static (_, w) => Fell(Person(w[0]))),
        new("alone NAME", "everybody else has gone home", static (_, w) => SendOthersHome(Patron(w[0]))),
        new("bare", "nothing hangs before the player's eyes any more: no messages, no captions", static (script, _) => Bare(script)),
        new("strangers", "nobody is there whom one can play: for pictures that everybody sees", static (_, _) => SendPlayableHome()),
        new("overheat", "the police machine has to cool down", static (_, _) => BossManager.Boss!.setState(BossManager.Boss.overheatState)),
        new("hit NAME LIMB RIGHT", "N·s from his left: Otis torso 200; the police machine is called boss", static (_, w) => Hit(w[0], w[1], Number(w[2]))),
        new("life NAME SHARE", "what he has left: 0.25", static (_, w) => Person(w[0]).setLife(Person(w[0]).maxLife * Number(w[1]), false)),
        new("wobble NAME", "his legs are like jelly for a while", static (_, w) => Person(w[0]).WobbleAtTheKnees()),
        new("drop NAME X Y Z", "he falls from there, limp", static (_, w) => Drop(Patron(w[0]), new(Number(w[1]), Number(w[2]), Number(w[3])))),
        new("toss NAME SPEED", "straight up, in units a second", static (_, w) => Toss(Patron(w[0]), Number(w[1]))),
        new("spring NAME", "what waits for a blow or a touch: Chandelier, part.bull", static (_, w) => Scenes.Find(w[0])!.Get<ISetOff>()!.SetOff()),
        new("around NAME DISTANCE DEGREES DOWN", "as 'view', but looking so many degrees down at him, or up",
            static (_, w) => LookDown(w[0], Number(w[1]), Number(w[2]), Number(w[3]))),
        new("empty HAND", "what it holds is gone", static (_, w) => Hand(w[0]).GetCurrentGrabbableEntity()?.Object.Root.Destroy()),
        new("pose NAME CLIP", "until he has something else to do: SitChair, Walk…", static (_, w) => Person(w[0]).animator!.Play(w[1])),
        new("topple NAME SPEED", "limp, onto his face; with a negative speed onto his back", static (_, w) => Topple(Patron(w[0]), Number(w[1]))),
        new("fall NUMBER", "somebody knocks the player out, each number somewhere else", static (_, w) => FallAnywhere(int.Parse(w[0]))),
        new("row", "all patrons stand side by side before the player, each a little farther back than the last", static (_, _) => LineUp()),
        new("message TITLE", "comes to the phone as if it had never been read: GOAL, MUSIC…", static (_, w) => Deliver(One<NotificationTitle>(w[0]))),
        new("lead NAME LIMB THING", "to the last thing of that name, as long as it is there: Otis leftFoot Pint; or his eyes",
            static (_, w) => Lead(Patron(w[0]), w[1], GrabbableEntity.Known.Last(thing => thing.Object.Name == w[2]).Object)),
        new("lock NAME JOINT SIDES", "which bends around x, twists around y and goes aside around z: Otis lShoulder yz",
            static (_, w) => Lock(Person(w[0]).character!.getJointByName(w[1])!, w[2])),
    ];

    public static string Help => $"""
        A line is: seconds since the start (or + seconds since the line before), a verb, what it needs. Without a time: before the place opens.

        {string.Join('\n', All.Select(static verb => $"  {verb.Usage,-28}{verb.Purpose}".TrimEnd()))}
        """;

    private static PlayerBip Player => PlayerBip.Local!;

    public static Verb? Find(string[] words) => Array.Find(All, verb => words.Length == verb.Words && words[0] == verb.Name);

    private static void Bare(Script script)
    {
        Scenes.Find<Crosshair>()?.Object.Destroy(); // seen from elsewhere, it hangs in the air
        if (Scenes.Find<Glass>() is { } glass) glass.Object.Destroy();
        else if (GameGlobeData.isLoading) script.Later(0.1, "bare"); // it is hung up last
    }

    private static void SendPlayableHome()
    {
        foreach (var one in PlayerCharacterSelection.instance!.characters) CharacterSpawnManager.instance!.SendHome(one.characterPrefab.Name);
    }

    private static void LineUp()
    {
        const float Nearest = 4, Apart = 1.7f, Back = 0.5f; // units
        var all = GameManager.instance!.currentAliveEnemies;
        for (int i = 0; i < all.Count; i++) Sparring.Face(all[i], Nearest + i * Back, fights: false, aside: (i - (all.Count - 1) / 2f) * Apart);
    }

    private static void Deliver(NotificationTitle title)
    {
        var message = NotificationsManager.instance!.GetNotificationsByType(title)!;
        Log.Info("Script", $"{message.GetTranslatedTitle()}: {message.GetTranslatedDescription()}");
        (message.Locked, message.WasRead) = (true, false);
        Player.SpawnPhoneMenu()!.ReceiveNotification(message);
    }

    private static void Hit(string name, string limb, float impulse)
    {
        var who = Person(name);
        var segment = who.getBodyByName(limb)!;
        new Blow(segment, segment.Object.ToWorld(new(0, 0.5f, 0)), who.animator!.Object.Right * impulse, 0) { By = Player }.Land();
    }

    private static void Drop(EnemyBip who, Vector3 at)
    {
        Sparring.Stand(who, at with { Y = 0 });
        who.FallDown();
        var way = at - who.GetRootPosition();
        foreach (var limb in who.cwRigidBodies) limb.body!.Teleport(limb.Object.Position + way, limb.Object.Rotation);
    }

    private static void Toss(EnemyBip who, float speed)
    {
        who.FallDown();
        foreach (var limb in who.cwRigidBodies) limb.body!.Velocity = Vector3.UnitY * speed;
    }

    private static void Topple(EnemyBip who, float speed)
    {
        var (hips, ahead) = (who.GetRootPosition(), who.animator!.Object.Forward);
        who.FallDown();
        foreach (var limb in who.cwRigidBodies) limb.body!.Velocity = ahead * (speed * (limb.Object.Position.Y - hips.Y));
    }

    private static void Fell(Bipedal striker)
    {
        var head = Player.getBodyByName("head")!;
        new Blow(head, head.Object.Position, default, 0) { By = striker }.Land();
    }

    private static void FallAnywhere(int number)
    {
        var (chances, area) = (new Random(number), GameManager.instance!.boundFightArea!);
        var half = area.Get<BoxCollider>()!.Size * 0.35f;
        var wanted = area.ToWorld(new(half.X * Share(), 0, half.Z * Share())) with { Y = GameGlobeData.planeLevel };
        if (NavMesh.Nearest(wanted, 10, out var spot, NavMesh.Walkable)) Stand(spot.X, spot.Z, 180 * Share());
        GameManager.instance!.After(0.5f, () =>
        {
            var others = GameManager.instance!.currentAliveEnemies;
            var striker = Sparring.Face(others[number % others.Count], 2.2f);
            GameManager.instance.After(0.3f, () => Fell(striker));
        });

        float Share() => chances.NextSingle() * 2 - 1;
    }

    private static void SendOthersHome(EnemyBip who)
    {
        foreach (var other in GameManager.instance!.currentSceneEnemies.ToArray())
            if (other != who) other.Object.Root.DestroyNow();
    }

    private static void PutOnFace(string patron, string file)
    {
        var fault = PhotoFile.Read(file, out var photo);
        if (photo is null || new FaceFinder().Find(photo) is not [var face, ..]) throw new IOException($"'{file}': {fault}, no face.");
        Faces.Put(patron, photo, face.Points, new(Venues.All.SelectMany(static venue => venue.Patrons).First(who => who.Name == patron).IsFemale));
    }

    private static void OpenPart(PhoneMenuType page, PhoneSubMenuType part)
    {
        Player.phoneMenu!.SwitchMenu(page);
        Player.phoneMenu.SwitchSubMenu(part);
    }

    private static void ViewFace(string name, float distance)
    {
        var head = Person(name).animator!.Bone("head");
        var way = Vector3.Transform(new(0.35f, 0.05f, 1), head.Rotation);
        var (eye, face) = (head.ToWorld(new(0, 0.3f, 0)) + Vector3.Normalize(way) * distance, head.ToWorld(new(0, 0.3f, 0)));
        var look = Vector3.Normalize(face - eye);
        FreeCamera.Place(eye, float.RadiansToDegrees(Yaw.Of(look)), float.RadiansToDegrees(-MathF.Asin(look.Y)));
    }

    private static void ViewBody(string name, float distance, float degrees) =>
        View(Person(name), Person(name).animator!.Bone("pelvis").Position + Vector3.UnitY, distance, degrees);

    private static void View(Bipedal who, Vector3 place, float distance, float degrees)
    {
        var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(Yaw.Of(who.animator!.Object.Rotation) + float.DegreesToRadians(degrees)));
        FreeCamera.Place(place + way * distance, float.RadiansToDegrees(Yaw.Of(-way)), 8);
    }

    private static void LookDown(string name, float distance, float degrees, float down)
    {
        var hips = Person(name).animator!.Bone("pelvis").Position;
        var turn = Yaw.Turn(Yaw.Of(Person(name).animator!.Object.Rotation) + float.DegreesToRadians(degrees + 180))
            * Quaternion.CreateFromAxisAngle(Vector3.UnitX, float.DegreesToRadians(down));
        var way = Vector3.Transform(Vector3.UnitZ, turn);
        FreeCamera.Place(hips - way * distance, float.RadiansToDegrees(Yaw.Of(way)), down);
    }

    private static void Dress(string name, string thing)
    {
        var (who, worn) = (Person(name), Catalogue.Named(thing).Make().Get<BaseWearable>()!);
        worn.SetPropUser(who);
        if (who is PlayerBip) worn.OnPlayerWear();
        else worn.OnEnemyWear();
    }

    private static void Lead(EnemyBip who, string limb, SceneObject target)
    {
        if (limb == "eyes") who.animator!.Object.Add(new IKHelperLookAt { whose = who, target = target });
        else who.animator!.Object.Add(new IKHelperPointAt { whose = who, target = target, bodyPart = One<HandTouchMode>(limb) });
    }

    private static void Lock(CWJoint joint, string sides)
    {
        if (sides.Contains('x')) joint.setAngularXMotion(JointMotion.Locked);
        if (sides.Contains('y')) joint.setAngularYMotion(JointMotion.Locked);
        if (sides.Contains('z')) joint.setAngularZMotion(JointMotion.Locked);
    }

    private static Bipedal Person(string name) =>
        name == "player" ? Player : name == "boss" ? BossManager.Boss!.bipedal : Bipedal.Known.Last(person => person.Object.Root.Name == name);

    private static void Enchant(string name)
    {
        if (Scenes.FindAll<Donut>().LastOrDefault(sweet => sweet.Object.Name == name) is { } donut) donut.Glitter();
        else Scenes.FindAll<MagicComponent>(true).Last(m => m.Object.Name == name).AddGlow();
    }

    private static void Hold(Script script, string[] words)
    {
        Input.Press(One<Key>(words[0]));
        script.Later(Number(words[1]), "release", words[0]);
    }

    private static void Be(string name)
    {
        int number = Array.FindIndex(Players.All, player => player.characterPrefab.Name == name);
        if (number < 0) throw new ArgumentException("there is no such player.");
        if (PlayerCharacterSelection.instance.OrNull() is { } open) open.switchPlayerCharacter(number);
        else GameGlobeData.currentPlayerCharacterID = number;
    }

    private static void Stand(float x, float z, float degrees)
    {
        var area = CameraRigs.trackingBase!;
        area.SetPose(new Vector3(x, area.Position.Y, z), Yaw.Turn(float.DegreesToRadians(degrees)));
    }

    private static void StandIn(SceneObject area) => Stand(area.Position.X, area.Position.Z, float.RadiansToDegrees(Yaw.Of(area.Rotation)));

    private static Vector3 Middle(string name) =>
        Bipedal.Known.FirstOrDefault(person => person.Object.Root.Name == name)?.getBodyByName("head")?.Object.Position
        ?? GrabbableEntity.Known.LastOrDefault(thing => thing.Object.Name == name)?.colliders[0].Bounds.Center
        ?? Scenes.Find(name)?.Position ?? throw new ArgumentException("nothing here has that name.");

    private static void Put(string name, Vector3 away)
    {
        var eye = CameraRigs.cameraTransform!;
        var turn = Yaw.Turn(Yaw.Of(eye.Forward));
        Conduit.Spawn(Catalogue.Named(name), eye.Position with { Y = GameGlobeData.planeLevel } + Vector3.Transform(away, turn), turn);
    }

    private static EntityGrabber Hand(string side) =>
        One<GestureHand>(side) == GestureHand.Left ? Player.leftTEntityGrabber! : Player.rightEntityGrabber!;

    private static void Give(string side, string name)
    {
        var hand = Hand(side);
        var thing = Conduit.Spawn(Catalogue.Named(name), hand.Object.Position, hand.Object.Rotation)?.Get<GrabbableEntity>()
            ?? GrabbableEntity.Known.Last(one => one.Object.Name == name && !one.IsGrabbed);
        hand.StartGrab(thing);
    }

    private static void Strip(Script script, string[] words)
    {
        for (int i = 0; i < int.Parse(words[1]); i++) script.Later(i * Number(words[2]), "shot", $"{words[0]}-{i:00}.png");
    }

    private static void Rehearse(string manner, bool isPad)
    {
        Scenes.Find<Rehearsal>()?.Object.Destroy();
        if (manner != "stop") Scenes.KeepAcrossScenes(new SceneObject("rehearsal", Rehearsal.As(manner, isPad)));
    }

    private static void Mark(DecalShape shape, float size)
    {
        var eye = CameraRigs.cameraTransform!;
        if (!Physics.Ray(eye.Position, eye.Forward, 30, out var hit, Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.EnemyRole, Layers.Character))) return;
        var colour = shape switch
        {
            DecalShape.Bruise => Paint.BruiseColour,
            DecalShape.Stamp => new(0.5f, 0.01f, 0.02f, 0.95f),
            DecalShape.Splat => new(0.05f, 0.55f, 0.95f, 1),
            _ => new Vector4(0.02f, 0.015f, 0.01f, 0.95f),
        };
        Paint.On(hit.Collider, new Decal(shape, hit.Point, hit.Normal, new Vector2(size, shape == DecalShape.Stamp ? size / 2 : size), colour) { Up = eye.Up });
    }

    private static EnemyBip Patron(string name) => Bipedal.Known.OfType<EnemyBip>().First(person => person.Object.Root.Name == name);

    private static void Discover(string move)
    {
        foreach (var id in Enum.GetValues<DiscoveryID>())
            if (move == "all" || move == id.ToString()) DiscoveryManager.DiscoveryFound(id, whose: PlayerBip.Local);
    }

    private static void End(bool isWon)
    {
        if (isWon) GameManager.instance!.CallVictory();
        else GameManager.instance!.EndGame(false);
    }

    private static bool IsNow(string name) => !GameGlobeData.isLoading && GameManager.instance.OrNull() is { } night
        && (Enum.TryParse<GameScene>(name, out var place) ? GameGlobeData.currentScene == place
            : Enum.TryParse<GameState>(name, out var state) ? night.GameState == state
            : night.players.Exists(player => player.Object.Root.Name == name));

    private static void Say(string name, int number)
    {
        var speaker = Patron(name);
        speaker.emotionSystem!.startDialog(speaker.emotionSystem.expression.Lines(DialogType.Casual)[number], 0, true);
    }

    private static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);
    private static T One<T>(string word) where T : struct, Enum => Enum.Parse<T>(word, ignoreCase: true);
}
