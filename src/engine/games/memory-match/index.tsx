import { useCallback, useEffect, useState } from 'react';
import type { OpenGame } from '../../open';
import { TOOLS } from '../../shared/board/layout';
import { NumberedSpot } from '../../shared/board/Spot';
import { usePainted } from '../../shared/puzzle/usePainted';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Room } from '../../shared/stage/room';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving } from '../../shared/stage/useRounds';
import type { Toy } from '../../shared/stage/useToy';
import { Hint, Row } from '../../shared/words/Below';
import { SaidBy } from '../../shared/words/Said';
import { drawMemory, freeMemory, type MemoryArt, paintMemory } from './art';
import { MEMORY, nameOf, type Start, type Table, VOICES } from './game';
import { layCards, placeOf } from './places';
import { BLANK } from './sheet';
import { isStill, leaveCards, type Memory, moveCards, newMemory, openCard, pairUp, restore, sounded, stepMemory, touchCards } from './sim';

const HANDS = { down: touchCards, move: moveCards, up: leaveCards, resting: isStill };
const SOUNDS = [
  'card-flip',
  'card-place',
  'moth-wings',
  'glass-hum',
  'kalimba-4',
  'kalimba-7',
  'kalimba-9',
  ...VOICES.map(([, sound]) => sound),
];
const FIRST_MOTIF = { butterflies: 0, buttons: 10, keys: 20 };
const SAY = {
  butterflies: 'Turn a card over, then its twin.',
  buttons: 'Buttons now. Count the holes.',
  keys: 'Keys. Look at the teeth.',
  sounds: 'Blank cards. Listen, or read here.',
};

function toyOf({ kind, cards }: Start, lying: () => { table: Table }): Toy<object, Room, Memory, MemoryArt> {
  return {
    sounds: SOUNDS,
    first: {},
    paint: (room, { dark }) => paintMemory(layCards(cards.length, room), cards.length, dark),
    free: freeMemory,
    make(_, room, still) {
      const { pairs, open } = lying().table;
      const motifs = cards.map((card) => (kind === 'sounds' ? BLANK : FIRST_MOTIF[kind] + card));
      const world = newMemory(motifs, layCards(cards.length, room), still);
      restore(world, pairs, open);
      return world;
    },
    step: stepMemory,
    draw: drawMemory,
    hands: HANDS,
  };
}

/** Twins hum, become one butterfly, and flutter off to the vine. */
export default function MemoryMatch(game: OpenGame) {
  const puzzle = usePuzzle(game, MEMORY, {});
  const { table, done } = puzzle.use();
  const { kind, cards, open, pairs, turns } = table;
  const [stands, setStands] = useState(done);
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      const wild = 0.96 + 0.08 * Math.random();
      if (event.what === 'turned') puzzle.move(event.n);
      if (event.what === 'land')
        tell.play(event.open ? 'card-flip' : 'card-place', { volume: Math.min(0.5, 0.05 * event.speed), rate: wild });
      if (event.what === 'hum') tell.play('glass-hum', { volume: 0.2, rate: wild });
      if (event.what === 'flap') tell.play('moth-wings', { volume: 0.06, rate: 1.3 * wild });
      if (event.what === 'bloom') tell.note('kalimba', [4, 7, 9][event.n % 3], { volume: 0.35 });
      if (event.what === 'flown') setStands(true);
    },
    () => {},
  );
  useEffect(
    () =>
      puzzle.listen(({ by, done, table }, { table: old }) => {
        if (by === 'open') return setStands(false);
        const newest = table.pairs[table.pairs.length - 1];
        const card = table.pairs.length > old.pairs.length ? newest[1] : table.open[table.open.length - 1];
        if (table.kind === 'sounds') {
          tell.play(VOICES[table.cards[card]][1], { volume: 0.5 });
          act(sounded, card);
        }
        tell.feel('light');
        if (table.pairs.length > old.pairs.length) act(pairUp, newest[0], newest[1]);
        if (!done) return;
        tell.complete();
        if (table.cards.length === 16) tell.best({ score: table.turns, label: 'Fewest turns', lower: true });
      }),
    [puzzle, act, tell],
  );
  const onChoose = useCallback(
    (n: number) => {
      act(openCard, n);
    },
    [act],
  );
  const places = layCards(cards.length, place);
  const heard = kind === 'sounds' && open.length ? nameOf(table, open[open.length - 1]) : undefined;
  const say = done
    ? `All have flown, in ${turns} turns.`
    : (heard ?? (pairs.length ? `${cards.length / 2 - pairs.length} pairs left.` : SAY[kind]));
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready &&
          cards.map((_, n) => {
            if (pairs.flat().includes(n)) return null;
            const { x, y } = placeOf(places, n);
            const label = `Card ${n + 1}: ${open.includes(n) ? nameOf(table, n) : 'face down'}`;
            // biome-ignore lint/suspicious/noArrayIndexKey: a card is its place
            return <NumberedSpot key={n} n={n} label={label} x={x} y={y} width={places.size} onChoose={onChoose} />;
          })}
      </Surface>
      {stage.ready && (
        <Row top={place.bottom - TOOLS} height={TOOLS}>
          <Hint
            say={say}
            ink={game.dark ? '#E4E4F4' : '#23264A'}
            label={stands || !done ? 'Other cards' : undefined}
            onPress={puzzle.next}
          />
        </Row>
      )}
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}
