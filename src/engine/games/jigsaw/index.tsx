import { useEffect } from 'react';
import { onShake } from '@/kit/touch/shake';
import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawJigsaw, freeJigsaw, type JigsawArt, paintJigsaw } from './art';
import type { Cut } from './cut';
import { type Box, canLie, describe, JIGSAW, NOTHING, type Own, type Table, TRAY } from './game';
import { layTable, type Places } from './places';
import { dragTo, grab, layAll, layPiece, letGo, newJigsaw, type Jigsaw as Pieces, pointAt, resting, shake, stepAndTell } from './sim';
import { answer, JIGSAW_SOUNDS } from './sounds';
import { type Guest, INK, KINDS, wordsFor } from './words';

const looseOf = ({ seed, loose }: Own, table: Table) => (seed === table.seed ? loose : []);
const cutFor = ({ columns, rows, seed }: Box, { width, height }: Places): Cut => ({ columns, rows, width, height, seed });

/** Pieces on a table, rain on the window, and a grey cat who takes an interest in the last of them. */
const PICTURE: Puzzle<typeof JIGSAW, Places, Pieces, JigsawArt, Own, { guest: Guest }> = {
  rules: JIGSAW,
  own: NOTHING,
  seen: { guest: 'away' },
  sounds: JIGSAW_SOUNDS,
  place: layTable,
  paint: (places, { dark }, box) => paintJigsaw(cutFor(box, places), places, box.scene, box.twist === 'faces', dark),
  free: freeJigsaw,
  make({ start, table, own }, places, still) {
    const { twist } = start;
    return newJigsaw(cutFor(start, places), places, { clumps: table.clumps, loose: looseOf(own, table), twist }, still);
  },
  step: stepAndTell,
  draw: drawJigsaw,
  hands: { down: grab, move: dragTo, up: letGo, resting },
  hear(event, { tell, move, remember, see, say, stands }, { table: { seed } }) {
    answer(event, tell);
    if (event.what === 'join') move([event.piece, event.to]);
    if (event.what === 'lies') remember({ seed, loose: event.loose });
    if (event.what === 'sits') {
      see({ guest: 'sits' });
      say('The grey cat has lain down on the last piece.');
    }
    if (event.what === 'left') see({ guest: 'left' });
    if (event.what === 'over') stands();
  },
  show({ by, table, own, moves }, { act }) {
    if (by === 'undo') return act(layAll, table.clumps, looseOf(own, table), table.twist);
    const [piece, to] = moves[moves.length - 1];
    if (to === TRAY) act(layPiece, piece);
  },
  light: (lit, { act }) => act(pointAt, lit?.piece ?? -1, lit?.place ?? -1),

  // Each piece that is not in the tray yet lies where it belongs.
  spots({ table }, { x, y, width, height }) {
    const { columns, rows, clumps } = table;
    const left = clumps.flatMap((clump, piece) => (clump === TRAY ? [] : [piece]));
    const label = left.length ? `Picture with ${clumps.length - left.length} of ${clumps.length} pieces` : 'The whole picture';
    return [
      { n: -1, label, x: x + width / 2, y: y - 9, width, height: 18, reads: true },
      ...left
        .sort((a, b) => Number(canLie(table, b)) - Number(canLie(table, a)))
        .map((piece) => ({
          n: piece,
          label: describe(table, piece),
          x: x + (((piece % columns) + 0.5) * width) / columns,
          y: y + ((Math.floor(piece / columns) + 0.5) * height) / rows,
          width: width / columns,
          height: height / rows,
        })),
    ];
  },
  press(piece, { move, say }) {
    if (!move([piece, TRAY])) say('Nothing holds it yet. Edges first.');
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  words: ({ table, done, past, seen }) => wordsFor(table, done, past.length === 1, seen.guest),
  another: 'New picture',
  kinds: KINDS,
  follow: 'Put it in',
};

export default function Jigsaw(game: OpenGame) {
  return (
    <PuzzleGame game={game} puzzle={PICTURE}>
      {({ act }) => <Shaken act={act} />}
    </PuzzleGame>
  );
}

/** Whoever shakes the phone finds the edges on top. */
function Shaken({ act }: { act: (how: typeof shake) => void }) {
  useEffect(() => onShake(() => act(shake)), [act]);
  return null;
}
