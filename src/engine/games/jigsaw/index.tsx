import { useCallback, useEffect, useMemo, useState } from 'react';
import { onShake } from '@/kit/touch/shake';
import type { OpenGame } from '../../open';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePainted } from '../../shared/puzzle/usePainted';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Room } from '../../shared/stage/room';
import { NumberedSpot, Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving } from '../../shared/stage/useRounds';
import type { Toy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { drawJigsaw, freeJigsaw, type JigsawArt, paintJigsaw } from './art';
import type { Cut } from './cut';
import { type Box, canLie, describe, JIGSAW, NOTHING, type Own, type Table, TRAY } from './game';
import { layTable, type Places } from './places';
import { dragTo, grab, layAll, layPiece, letGo, newJigsaw, type Jigsaw as Pieces, pointAt, resting, shake, stepAndTell } from './sim';
import { answer, JIGSAW_SOUNDS } from './sounds';
import { type Guest, INK, KINDS, wordsFor } from './words';

type Now = { table: Table; own: Own };
const HANDS = { down: grab, move: dragTo, up: letGo, resting };
const looseOf = ({ seed, loose }: Own, table: Table) => (seed === table.seed ? loose : []);

/** One picture, cut, with its tray and its table. */
function toyOf({ scene, columns, rows, seed, twist }: Box, lying: () => Now): Toy<object, Room, Pieces, JigsawArt> {
  const cutFor = ({ width, height }: Places): Cut => ({ columns, rows, width, height, seed });
  return {
    sounds: JIGSAW_SOUNDS,
    first: {},
    paint(room, { dark }) {
      const places = layTable(room);
      return paintJigsaw(cutFor(places), places, scene, twist === 'faces', dark);
    },
    free: freeJigsaw,
    make(_, room, still) {
      const { table, own } = lying();
      const places = layTable(room);
      return newJigsaw(cutFor(places), places, { clumps: table.clumps, loose: looseOf(own, table), twist }, still);
    },
    step: stepAndTell,
    draw: drawJigsaw,
    hands: HANDS,
  };
}

/** Pieces on a table, rain on the window, and a grey cat who takes an interest in the last of them. */
export default function Jigsaw(game: OpenGame) {
  const puzzle = usePuzzle(game, JIGSAW, NOTHING);
  const { table, done, past, hints } = puzzle.use();
  const [over, setOver] = useState(done);
  const [guest, setGuest] = useState<Guest>('away');
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      answer(event, tell);
      if (event.what === 'join') puzzle.move([event.piece, event.to]);
      if (event.what === 'lies') puzzle.remember({ seed: puzzle.now().table.seed, loose: event.loose });
      if (event.what === 'sits') {
        setGuest('sits');
        puzzle.say('The grey cat has lain down on the last piece.');
      }
      if (event.what === 'left') setGuest('left');
      if (event.what === 'over') setOver(true);
    },
    ({ table, own }) => {
      tell.play('back', { volume: 0.4 });
      act(layAll, table.clumps, looseOf(own, table), table.twist);
    },
  );
  useEffect(
    () =>
      puzzle.listen(({ by, done, moves }) => {
        if (by === 'open') setGuest('away');
        setOver(false);
        if (by !== 'move') return;
        const [piece, to] = moves[moves.length - 1];
        if (to === TRAY) act(layPiece, piece);
        if (done) tell.complete();
      }),
    [puzzle, act, tell],
  );
  useEffect(
    () =>
      onShake(() => {
        act(shake);
      }),
    [act],
  );
  const lit = hints[0]?.lit;
  useEffect(() => {
    act(pointAt, lit?.piece ?? -1, lit?.place ?? -1);
  }, [lit, act]);

  const places = useMemo(() => layTable(place), [place]);
  const onChoose = useCallback(
    (piece: number) => {
      if (!puzzle.move([piece, TRAY])) puzzle.say('Nothing holds it yet. Edges first.');
    },
    [puzzle],
  );
  return (
    <Stage {...stage}>
      <Surface {...surface}>{stage.ready && <Spots table={table} places={places} guest={guest} onChoose={onChoose} />}</Surface>
      {stage.ready && (
        <PuzzleRow
          puzzle={puzzle}
          ink={INK[game.dark ? 'dark' : 'light']}
          top={places.toolsTop}
          another="Another picture"
          kinds={KINDS}
          follow="Lay it"
          say={wordsFor(table, done, past.length === 1, guest)}
          helps={!done}
          ended={over}
        />
      )}
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

type SpotsProps = { table: Table; places: Places; guest: Guest; onChoose: (piece: number) => void };

/** The pieces that are not in the tray yet, as a list; each lies where it belongs. */
function Spots({ table, places, onChoose }: SpotsProps) {
  const { columns, rows, clumps } = table;
  const [wide, high] = [places.width / columns, places.height / rows];
  const left = clumps.flatMap((clump, piece) => (clump === TRAY ? [] : [piece]));
  return (
    <>
      <Spot
        label={left.length ? `Picture with ${clumps.length - left.length} of ${clumps.length} pieces` : 'The whole picture'}
        x={places.x + places.width / 2}
        y={places.y - 9}
        width={places.width}
        height={18}
        disabled
        onActivate={() => {}}
      />
      {left
        .sort((a, b) => Number(canLie(table, b)) - Number(canLie(table, a)))
        .map((piece) => (
          <NumberedSpot
            key={piece}
            n={piece}
            label={describe(table, piece)}
            x={places.x + ((piece % columns) + 0.5) * wide}
            y={places.y + (Math.floor(piece / columns) + 0.5) * high}
            width={wide}
            height={high}
            onChoose={onChoose}
          />
        ))}
    </>
  );
}
