/*
 * Joins the rules to the drawn, moving world, and adds a second way to play by pressing cells. The
 * table decides what holds: a finished stroke comes back as an event, is compared with the table
 * and sent on as a move. Pressed cells reach the same move through choose, so both ways obey the
 * same rules.
 */
import type { OpenGame } from '../../open';
import { type Playing, type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import type { Room } from '../../shared/stage/room';
import { drawFlow, type FlowArt, freeFlow, layFlow, type Place, paintFlow } from './art';
import { ballsOf, describe, FLOW, isFull, type Move, type Table } from './game';
import { HANDS, step } from './hands';
import { neighbours } from './maker';
import { show, shownOf, worldOf } from './show';
import { type Flow, middle } from './sim';
import { answer, FLOW_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

/** For who draws no lines: the ball from which a tube is led on. */
type Seen = { chosen: number };

/** Rubber tubes are drawn from ball to ball until no cell is bare; then they are pulled off again. */
const PLATE: Puzzle<typeof FLOW, Place & { room: Room }, Flow, FlowArt, object, Seen> = {
  rules: FLOW,
  seen: { chosen: -1 },
  sounds: FLOW_SOUNDS,
  place: (room, { size }) => ({ ...layFlow(room, size), room }),
  paint: (place, { dark }, { size, holes }) => paintFlow(place.room, place, size, holes, dark),
  free: freeFlow,
  make: ({ table, n }, place, still) => worldOf(table, place, place.room, still, n),
  step,
  draw: drawFlow,
  hands: HANDS,
  hear(event, { tell, move, layBack, stands }, { table: { tubes } }) {
    answer(event, tell);
    if (event.what === 'lined') stands();
    if (event.what === 'snap') move({ off: event.colour });
    if (event.what !== 'drawn') return;
    // A colour the event does not name gets an empty path, which keeps the list in step with the
    // table's colours.
    const lies = tubes.map((_, colour) => event.tubes.find(([one]) => one === colour)?.[1] ?? []);
    const changed = lies.flatMap((path, colour) => (path.join() === tubes[colour].join() ? [] : [[colour, path] as const]));
    // Only changed tubes are sent, since a move without any is refused. If the rules refuse the
    // rest, the world is laid back.
    if (changed.length && !move({ tubes: changed })) layBack();
  },
  show: ({ table }, { act }) => act(show, shownOf(table)),

  spots: ({ table, done, seen: { chosen } }, place) =>
    done
      ? []
      : Array.from({ length: table.size ** 2 }, (_, cell) => {
          const { x, y } = middle(table.size, cell);
          return {
            label: describe(table, cell),
            x: place.x + x * place.cell,
            y: place.y + y * place.cell,
            width: place.cell,
            selected: table.tubes[chosen]?.at(-1) === cell,
          };
        }),
  press: (cell, play, { table, seen }) => choose(cell, play, table, seen.chosen),
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  lesson: 'Draw from a ball to its twin.',
  words: wordsFor,
  helps: ({ table }) => !isFull(table),
  asks: ({ table }) => (isFull(table) && !table.off.length ? 'Tight as a drum. Now take a ball, and pull.' : undefined),
  another: 'New board',
  kinds: KINDS,
};

export default function FlowConnect(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={PLATE} />;
}

/** A ball is chosen, then one neighbour after the other. On a full board a ball is pulled off. */
function choose(cell: number, { move, say, see }: Playing<Move, Flow, object, Seen>, table: Table, chosen: number) {
  const { size, tubes } = table;
  const ball = ballsOf(table).findIndex((pair) => pair.includes(cell));
  // On a full board only balls answer; a press on any other cell does nothing.
  if (isFull(table)) {
    if (ball >= 0) move({ off: ball });
    return;
  }
  const path = tubes[chosen] ?? [];
  // A ball of another colour is not entered here, but chosen further down.
  if ((ball < 0 || ball === chosen) && path.length && neighbours(size, path[path.length - 1]).includes(cell)) {
    const other = tubes.findIndex((one, colour) => colour !== chosen && one.includes(cell));
    // A tube in the way loses this cell and all after it: 3, 4, 5 pressed at 5 becomes 3, 4.
    const cut = other < 0 ? [] : [[other, tubes[other].slice(0, tubes[other].indexOf(cell))] as const];
    const own = path.indexOf(cell);
    // A cell already on the tube shortens it: 0, 1, 2 pressed at 1 becomes 0, 1. A refused step
    // falls through to the lines below.
    if (move({ tubes: [...cut, [chosen, own < 0 ? [...path, cell] : path.slice(0, own + 1)]] })) return;
  }
  if (ball < 0) return say('Choose a ball first, then its neighbours.');
  see({ chosen: ball });
  // The tube starts again from this ball, and whatever the colour had before is gone.
  move({ tubes: [[ball, [cell]]] });
  say(`${describe(table, cell)}. Chosen.`);
}
