import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawGarden, freeGarden, type GardenArt, paintGarden } from './art';
import { describe, type Garden, MINES, opening, wokenIn } from './game';
import { seenFrom } from './ground';
import { COLUMNS, HIVE_AT, layGarden, type Places } from './places';
import * as sim from './sim';
import { answer, MINES_SOUNDS } from './sounds';
import { endOf, KINDS, wordsFor } from './words';

/** How full each jar of honey is that was made so far. */
type Own = { jars: readonly number[] };
/** Who can't hold a finger on a sod says first that it is about flags. */
type Seen = { planting: boolean };

/** As many jars as ever stand there. */
const MOST_JARS = 12;

const jarsOf = ({ jars }: Own) => (Array.isArray(jars) ? jars : []);

const viewOf = ({ table, done, own }: { table: Garden; done: boolean; own: Own }): sim.View => {
  const { kind, numbers, open, flags, crosses } = table;
  return { kind, numbers, open, flags, crosses, done, jars: jarsOf(own) };
};

/** Bees sleep under the grass, and numbers say where. When only they are left, it is morning: they fly home, and there is honey. */
const GARDEN: Puzzle<typeof MINES, Places, sim.Garden, GardenArt, Own, Seen> = {
  rules: MINES,
  own: { jars: [] },
  seen: { planting: false },
  sounds: MINES_SOUNDS,
  place: layGarden,
  paint: (places, { dark }) => paintGarden(places, dark),
  artOf: () => 'grass',
  free: freeGarden,
  make: (now, places, still) => sim.newGarden(viewOf(now), places, still),
  step: sim.stepGarden,
  draw: drawGarden,
  rehearses: 0.2,
  hands: { down: sim.touchGrass, move: sim.strokeGrass, up: sim.leaveGrass, resting: sim.resting },
  hear(event, { act, tell, move, stands }, { table }) {
    answer(event, tell);
    const { what, cell } = event;
    if (what === 'open') move(opening(table, cell));
    if (what === 'flag') move(['flag', cell]);
    if (what === 'honey') stands();
    if (what !== 'ask') return;
    // Whoever is asked while she sleeps only sighs.
    if (table.numbers[cell] < 0) return answer({ what: 'rest', cell }, tell);
    // A number with all its flags opens the rest; before, what it counts bows to it.
    const around = seenFrom(table, cell).filter((other) => !table.open[other]);
    if (!move(['open', cell])) act(sim.rustle, around, cell);
  },
  show(now, { act, remember }) {
    if (now.by === 'open') return act(sim.rollOut);
    let { own } = now;
    if (now.by === 'move' && now.done) {
      const asleep = 1 - wokenIn(now.table).length / now.table.bees.length;
      own = { jars: [...jarsOf(own), asleep].slice(-MOST_JARS) };
      remember(own);
    }
    act(sim.take, viewOf({ ...now, own }), now.moves.at(-1)?.[1] ?? 0);
  },
  light: (lit, { act }) => act(sim.light, lit?.numbers ?? [], lit?.sods ?? []),
  rings: ({ numbers, sods }) => (numbers.length ? numbers : sods),

  spots({ table, done, seen }, { x, y, cell, hive }) {
    const flags = { x: x + HIVE_AT.x * cell, y: y - 0.5 * hive * cell, width: hive * cell };
    if (done) return [];
    return [
      { n: -1, label: 'Plant flags', ...flags, selected: seen.planting },
      ...table.open.map((_, n) => ({
        n,
        label: describe(table, n),
        x: x + ((n % COLUMNS) + 0.5) * cell,
        y: y + (Math.floor(n / COLUMNS) + 0.5) * cell,
        width: cell,
      })),
    ];
  },
  press(n, { move, see }, { table, seen: { planting } }) {
    if (n < 0) see({ planting: !planting });
    else move(planting ? ['flag', n] : opening(table, n));
  },
  ink: (dark) => (dark ? '#EBDDCB' : '#5B3A1E'),
  words: ({ table, done, own, moves }) => (done ? endOf(table, wokenIn(table).length) : wordsFor(table, jarsOf(own).length, moves.length)),
  another: 'New garden',
  kinds: KINDS,
};

export default function CalmMines(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={GARDEN} />;
}
