import { useCallback, useEffect, useState } from 'react';
import type { OpenGame } from '../../open';
import { TOOLS } from '../../shared/cells/layout';
import { usePainted } from '../../shared/puzzle/usePainted';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Room } from '../../shared/stage/room';
import { NumberedSpot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving } from '../../shared/stage/useRounds';
import type { Toy } from '../../shared/stage/useToy';
import { Hint, Offers, Row } from '../../shared/words/Row';
import { SaidBy } from '../../shared/words/Said';
import { drawMemory, freeMemory, type MemoryArt, paintMemory } from './art';
import type { Dance } from './dance';
import { type Kind, MEMORY, nameOf, RHYTHMS, type Start, type Table, VOICES } from './game';
import { layCards, placeOf } from './places';
import { BLANK } from './sheet';
import {
  isStill,
  leaveCards,
  type Memory,
  moveCards,
  newMemory,
  openCard,
  pairUp,
  restore,
  sounded,
  stepMemory,
  touchCards,
  tremble,
} from './sim';

const HANDS = { down: touchCards, move: moveCards, up: leaveCards, resting: isStill };
const SOUNDS = [
  'memory-open-0',
  'memory-open-1',
  'memory-shut-0',
  'memory-shut-1',
  'memory-twins',
  'memory-wings',
  'memory-short',
  'memory-long',
  'kalimba-4',
  'kalimba-7',
  'kalimba-9',
  ...VOICES.map(([, sound]) => sound),
];
const FIRST_MOTIF = { butterflies: 0, buttons: 10, keys: 20 };
const DANCES: Record<Kind, Dance> = { butterflies: 'stray', buttons: 'turn', keys: 'file', sounds: 'choir', tremors: 'breathe' };
const SAY = {
  butterflies: 'Turn a card over, then its twin.',
  buttons: 'Buttons now. Count the holes.',
  keys: 'Keys. Look at the teeth.',
  sounds: 'Blank cards. Listen.',
  tremors: 'Close your eyes. Each card trembles in its own way.',
};
const WORDS = {
  butterflies: { name: 'Butterflies', about: '12 cards for the eyes' },
  buttons: { name: 'Buttons', about: '16 cards for people who count holes' },
  keys: { name: 'Keys', about: '20 cards; one tooth may differ' },
  sounds: { name: 'By ear', about: '12 blank cards: one purrs, one drips' },
  tremors: { name: 'By touch', about: '12 cards that tremble in your hand' },
};

function toyOf({ kind, cards }: Start, lying: () => { table: Table }): Toy<object, Room, Memory, MemoryArt> {
  return {
    sounds: SOUNDS,
    first: {},
    paint: (room, { dark }) => paintMemory(layCards(cards.length, room), cards.length, dark),
    free: freeMemory,
    make(_, room, still) {
      const { pairs, open } = lying().table;
      const blank = kind === 'sounds' || kind === 'tremors';
      const motifs = cards.map((card) => card + (blank ? 0 : FIRST_MOTIF[kind]));
      const faces = blank ? cards.map(() => BLANK) : motifs;
      const world = newMemory(faces, layCards(cards.length, room), still, motifs, DANCES[kind]);
      restore(world, pairs, open);
      return world;
    },
    step: stepMemory,
    draw: drawMemory,
    rehearses: 0.8,
    hands: HANDS,
  };
}

/** Twins hum, become one butterfly, and flutter off to the vine. */
export default function MemoryMatch(game: OpenGame) {
  const puzzle = usePuzzle(game, MEMORY, {});
  const { table, done } = puzzle.use();
  const { kind, cards, open, pairs, turns } = table;
  const [stands, setStands] = useState(done);
  const [choosing, setChoosing] = useState(false);
  const { act, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      const wild = 0.96 + 0.08 * Math.random();
      const either = Math.random() < 0.5 ? 0 : 1;
      if (event.what === 'turned') puzzle.move(event.n);
      if (event.what === 'land') {
        tell.play(`memory-${event.open ? 'open' : 'shut'}-${either}`, { volume: Math.min(0.5, 0.05 * event.speed), rate: wild });
        if (event.open) speak(event.n);
      }
      if (event.what === 'again') speak(event.n);
      if (event.what === 'tick') {
        tell.feel(event.long ? 'medium' : 'rigid');
        if (event.first) tell.play(event.long ? 'memory-long' : 'memory-short', { volume: 0.4 });
      }
      if (event.what === 'hum') tell.play('memory-twins', { volume: 0.4, rate: wild });
      if (event.what === 'flap') tell.play('memory-wings', { volume: 0.12, rate: 1.1 * wild });
      if (event.what === 'bloom') tell.note('kalimba', [4, 7, 9][event.n % 3], { volume: 0.35 });
      if (event.what === 'met') {
        tell.feel('light');
        tell.note('kalimba', [4, 7, 9][event.n % 3], { volume: 0.3 });
        speak(puzzle.now().table.pairs[event.n][0]);
      }
      if (event.what === 'sings') speak(puzzle.now().table.pairs[event.n][0]);
      if (event.what === 'flown') setStands(true);
    },
    () => {},
  );
  /** What a blank card has to say, to the ear or to the hand. */
  const speak = (n: number) => {
    const { kind, cards } = puzzle.now().table;
    if (kind === 'tremors') act(tremble, n, RHYTHMS[cards[n]]);
    if (kind !== 'sounds') return;
    tell.play(VOICES[cards[n]][1], { volume: 0.5 });
    act(sounded, n);
  };
  useEffect(
    () =>
      puzzle.listen(({ by, done, table }, { table: old }) => {
        if (by === 'open') return setStands(false);
        const newest = table.pairs[table.pairs.length - 1];
        if (table.kind !== 'tremors') tell.feel('light');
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
  const heard = (kind === 'sounds' || kind === 'tremors') && open.length ? nameOf(table, open[open.length - 1]) : undefined;
  const left = cards.length / 2 - pairs.length;
  const say = done
    ? `All have flown, in ${turns} turns.`
    : (heard ?? (pairs.length ? (left > 1 ? `${left} pairs left.` : 'The last two.') : SAY[kind]));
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
            ink={game.dark ? '#E4E4F4' : '#FFFFFF'}
            label={done ? (stands ? 'New cards' : undefined) : 'Other cards'}
            variant={done ? 'primary' : 'secondary'}
            onPress={done ? puzzle.next : () => setChoosing(true)}
          />
          <Offers
            title="Cards"
            visible={choosing}
            onClose={() => setChoosing(false)}
            kinds={puzzle.kinds}
            words={WORDS}
            stateOf={(one) => (one === kind ? 'New' : puzzle.leftAt(one) ? 'Continue' : '')}
            onChoose={puzzle.turnTo}
          />
        </Row>
      )}
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}
