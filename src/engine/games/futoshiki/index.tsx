/*
 * Ties rules, layout, simulation, drawing and words into one puzzle for the shared `PuzzleGame`.
 * Touches go to the simulation, and its events come back through `hear`, where a built or crossed
 * height becomes a move on the table. In the other direction `show`, `finish`, `light` and `press`
 * act on the world.
 */
import type { OpenGame } from '../../open';
import { crooked } from '../../shared/latin/table';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawTown, freeTown, paintTown, type TownArt } from './art';
import { describe, FUTOSHIKI, NO_MARBLES, type Own } from './game';
import { layTown, middleOf, type Places } from './places';
import { addFloor, cross, finish, leave, newWorld, point, pull, resting, setMarble, show, stepWorld, touch, type World } from './sim';
import { answer, TOWN_SOUNDS } from './sounds';
import { INK, KINDS, roofsOf, wordsFor } from './words';

/** Houses that are pulled up; an arrow that is obeyed lies down as a chute. When all stand, a marble finds its way over the roofs. */
const TOWN: Puzzle<typeof FUTOSHIKI, Places, World, TownArt, Own> = {
  rules: FUTOSHIKI,
  own: NO_MARBLES,
  sounds: TOWN_SOUNDS,
  place: (room, { side }) => layTown(room, side),
  paint: (places, { dark }) => paintTown(places, dark),
  free: freeTown,
  make({ table, done, own }, places, still) {
    const world = newWorld(places, table, still);
    // This town's own waits for its next run.
    world.marbles = done && own.roofs ? own.marbles - 1 : own.marbles;
    if (done) finish(world, true);
    return world;
  },
  step: stepWorld,
  draw: drawTown,
  rehearses: 0.2,
  hands: { down: touch, move: pull, up: leave, resting },
  hear(event, { tell, move, stands, remember, say }, { own: { marbles, roofs } }) {
    // Comes before the return below, so that events which change nothing in the table are answered
    // too.
    answer(event, tell);
    if (event.what === 'built') move(['lay', event.cell, event.floors]);
    if (event.what === 'crossed') move(['note', event.cell, event.floors]);
    if (event.what === 'tock') stands(false);
    if (event.what !== 'street') return;
    // Only the first run in a town adds a marble: with 2 marbles and `roofs` 0 it makes 3, and a
    // second run leaves 3.
    remember({ marbles: roofs ? marbles : marbles + 1, roofs: event.n, woke: event.woke });
    say(`The marble is down: ${roofsOf(event.n).toLowerCase()}.${event.woke ? ' It woke a bird.' : ''}`);
    tell.best({ score: event.n });
    // With several marbles on their way, only an event that finds none still rolling passes true.
    stands(!event.rolling);
  },
  show({ by, table }, { act }) {
    // An undo can bring back other heights, so the world gets the whole table. Otherwise the notes
    // are enough.
    if (by === 'undo') act(show, table);
    else act(cross, table.notes);
  },
  finish(_, { act, remember }) {
    // Back to 0, so that the next marble to come down counts as this town's first. The number of
    // marbles stays.
    remember({ roofs: 0 });
    act(finish, false);
  },
  light: (lit, { act }) => act(point, lit?.cells ?? []),

  spots({ table }, places) {
    // Worked out once for the whole table, then read for each plot.
    const bent = crooked(table);
    return table.cells.map((_, at) => ({ label: describe(table, at, bent[at]), ...middleOf(places, at), width: places.pitch }));
  },
  // The same press builds while the town is unfinished and sets a marble once it is done.
  press: (cell, { act }, { done }) => act(done ? setMarble : addFloor, cell),
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  words: ({ table, done, past, own }) => wordsFor(table, done, past.length === 1, own),
  // Asked only until the first marble is down, when `roofs` is no longer 0.
  asks: ({ table, done, own }) => (done && !own.roofs ? `The town is finished. ${wordsFor(table, done, false, own)}` : undefined),
  another: 'New town',
  kinds: KINDS,
};

export default function Futoshiki(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={TOWN} />;
}
