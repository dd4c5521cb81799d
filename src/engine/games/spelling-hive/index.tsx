import type { SkFont } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useState } from 'react';
import type { OpenGame } from '../../open';
import { TOOLS } from '../../shared/cells/layout';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePainted } from '../../shared/puzzle/usePainted';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Room } from '../../shared/stage/room';
import { NumberedSpot, Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving } from '../../shared/stage/useRounds';
import type { Toy } from '../../shared/stage/useToy';
import { Row } from '../../shared/words/Row';
import { SaidBy } from '../../shared/words/Said';
import { Tool } from '../../shared/words/Tool';
import { drawHive, freeHive, type HiveArt, paintHive } from './art';
import {
  HIVE,
  isCrowned,
  isFull,
  isWhole,
  missed,
  NO_JARS,
  type Own,
  readSweep,
  SHELF,
  type Start,
  type Table,
  wayInto,
  whyNot,
} from './game';
import { darkOf, paintLayers } from './honey';
import { placeHive } from './places';
import {
  closeJar,
  crownCell,
  type Hive,
  type Layer,
  LID_STANDS,
  leaveHive,
  newHive,
  point,
  QUEEN_STAYS,
  refuseWord,
  resting,
  send,
  setReady,
  showStripes,
  showWay,
  stepHive,
  sweepHive,
  takeBack,
  takeWord,
  touchHive,
  write,
} from './sim';
import { answer, HIVE_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

type Now = { table: Table; done: boolean; own: Own };
const HANDS = { down: touchHive, move: sweepHive, up: leaveHive, resting };

const layersOf = ({ words, sizes }: Table): Layer[] => words.map((word, n) => ({ word, dark: darkOf(word.length, n), size: sizes[n] }));
const cellsOf = ({ letters }: Pick<Table, 'letters'>, word: string) => Array.from(word, (letter) => letters.indexOf(letter));

/** The words that one did not find, as many as can be read. */
function missedLayers(table: Table): Layer[] {
  const words = missed(table).slice(0, 16);
  return words.map((word, n) => ({ word, dark: darkOf(word.length, n), size: 1 / words.length }));
}

function endHive({ stripes }: Hive) {
  'worklet';
  for (const image of stripes?.images ?? []) image.dispose();
}

/** Seven cells of wax, and the jars of other evenings behind them. */
function toyOf(_: Start, lying: () => Now): Toy<object, Room, Hive, HiveArt> {
  let font: SkFont | undefined;
  return {
    sounds: HIVE_SOUNDS,
    first: {},
    async paint(room, { dark }) {
      const { done, own } = lying();
      const art = await paintHive(placeHive(room), done ? own.jars.slice(1) : own.jars, dark);
      font = art.font;
      return art;
    },
    free: freeHive,
    make(_, room, still) {
      const { table, done, own } = lying();
      const hive = newHive(placeHive(room), table, layersOf(table), still);
      if (font && table.words.length) hive.stripes = paintLayers(hive.layers, font);
      if (own.typed && !done) write(hive, cellsOf(table, own.typed));
      if (done) hive.closed = LID_STANDS;
      return hive;
    },
    step: stepHive,
    draw: drawHive,
    rehearses: 0.2,
    end: endHive,
    hands: HANDS,
  };
}

/** How long a reason stands in the place of the tools. */
const REASON_MS = 3600;
/** And how long a queen who only wants to know, in seconds. */
const PEEPS = 2.6;
/** After so long without a word the bee shows how one begins: two letters, and later three. Who has found some wants to look longer. */
const WAYS_MS = [9000, 22000];
const WAYS_LATER_MS = [40000, 60000];

/** Words become honey, and an evening a jar of stripes. */
export default function SpellingHive(game: OpenGame) {
  const puzzle = usePuzzle(game, HIVE, NO_JARS);
  const { table, done, own, hints } = puzzle.use();
  const [why, setWhy] = useState<string>();
  /** Whether the jar is held up to the light. */
  const [stands, setStands] = useState(done);
  /** Whether it shows what one did not find. */
  const [turned, setTurned] = useState(false);
  const { typed } = own;

  const { act, art, place, tell, stage, surface, before } = usePainted(
    game,
    puzzle,
    toyOf,
    (event) => {
      answer(event, tell);
      if (event.what === 'typed') {
        const word = event.cells.map((cell) => table.letters[cell]).join('');
        puzzle.remember({ typed: word });
        act(setReady, !whyNot(puzzle.now().table, word));
      }
      if (event.what === 'sent') {
        if (typed) puzzle.remember({ typed: '' });
        const word = event.swept ? readSweep(puzzle.now().table, event.cells) : event.cells.map((cell) => table.letters[cell]).join('');
        offer(word);
      }
      if (event.what === 'drip' && done) act(closeJar);
      if (event.what === 'stands') setStands(true);
      if (event.what === 'turn') setTurned(!turned);
    },
    ({ table }) => {
      tell.play('gulp', { volume: 0.4 });
      act(takeBack, layersOf(table), table.gold);
    },
  );
  const offer = (word: string) => {
    const now = puzzle.now().table;
    const reason = whyNot(now, word);
    setWhy(reason);
    if (!reason) return puzzle.move(word);
    act(refuseWord, !word.includes(now.letters[now.gold]));
    puzzle.say(reason);
  };
  useEffect(() => {
    if (!why) return;
    const timer = setTimeout(() => setWhy(undefined), REASON_MS);
    return () => clearTimeout(timer);
  }, [why]);

  useEffect(
    () =>
      puzzle.listen(({ by, done, table, own }, { table: before }) => {
        setWhy(undefined);
        setStands(done && by !== 'move');
        setTurned(false);
        if (by === 'open') puzzle.remember({ typed: '' });
        if (by !== 'move') return;
        const { words, sizes } = table;
        const word = words[words.length - 1];
        const [layer] = layersOf(table).slice(-1);
        const full = sizes.reduce((sum, size) => sum + size, 0);
        // The queen comes for all seven letters; and at half a jar she has a short look at how far it is.
        const half = full >= 0.5 && full - layer.size < 0.5;
        const calls = done ? 0 : isWhole(word) || isCrowned(before, word) ? QUEEN_STAYS : half ? PEEPS : 0;
        act(takeWord, cellsOf(table, word), { ...layer, calls }, table.gold);
        if (!done) return;
        puzzle.remember({ jars: [words.map(({ length }) => length), ...own.jars].slice(0, SHELF), filled: own.filled + 1 });
        tell.complete();
        tell.best({ score: words.length, label: 'Most words in a jar' });
      }),
    [puzzle, act, tell],
  );

  const lost = stage.ready && !done && !typed && !why && !hints.length;
  useEffect(() => {
    if (!lost) return;
    const timers = (table.words.length ? WAYS_LATER_MS : WAYS_MS).map((ms, n) => setTimeout(() => act(showWay, wayInto(table, 2 + n)), ms));
    return () => timers.forEach(clearTimeout);
  }, [lost, table, act]);

  const font = art?.font;
  useEffect(() => {
    if (font) act(showStripes, paintLayers(turned ? missedLayers(table) : layersOf(table), font));
  }, [font, table, turned, act]);
  useEffect(() => {
    act(crownCell, table.crown);
  }, [table.crown, act]);
  const lit = hints[0]?.lit;
  useEffect(() => {
    act(point, lit ?? []);
  }, [lit, act]);

  const places = useMemo(() => placeHive(place), [place]);
  const spell = useCallback(
    (word: string) => {
      puzzle.remember({ typed: word });
      puzzle.say(word ? Array.from(word.toUpperCase()).join(' ') : 'No letters.');
      act(write, cellsOf(puzzle.now().table, word));
    },
    [puzzle, act],
  );
  const onLetter = useCallback(
    (cell: number) => {
      const { own, table } = puzzle.now();
      spell(own.typed + table.letters[cell]);
    },
    [puzzle, spell],
  );
  const ink = INK[game.dark ? 'dark' : 'light'];
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready &&
          !done &&
          places.cells.map((cell, n) => (
            <NumberedSpot
              key={table.letters[n]}
              n={n}
              label={`${table.letters[n].toUpperCase()}${n === table.gold ? ', golden' : ''}${n === table.crown ? ', with the crown' : ''}`}
              {...cell}
              width={1.6 * places.radius}
              onChoose={onLetter}
            />
          ))}
        {stage.ready && (
          <Spot
            label={describe(table, turned)}
            x={places.jar.x + 85 * places.jar.scale}
            y={places.jar.y + 100 * places.jar.scale}
            width={170 * places.jar.scale}
            disabled={!done}
            onActivate={() => done && setTurned(!turned)}
          />
        )}
      </Surface>
      {stage.ready && typed.length > 0 && !done ? (
        <Row top={places.toolsTop} height={TOOLS}>
          <Tool icon="backspace-outline" label="Delete" ink={ink} onPress={() => spell(typed.slice(0, -1))} />
          <Tool icon="check" label="Send" ink={ink} disabled={typed.length < 2} onPress={() => act(send)} />
        </Row>
      ) : (
        stage.ready && (
          <PuzzleRow
            puzzle={puzzle}
            ink={ink}
            top={places.toolsTop}
            another="New comb"
            kinds={KINDS}
            say={why ?? wordsFor(table, own)}
            helps={!why}
            ended={stands}
          />
        )
      )}
      {before && <Leaving image={before} still={place.still} />}
      <SaidBy play={puzzle.use} />
    </Stage>
  );
}

/** The jar, for who can't see it. */
function describe(table: Table, turned: boolean) {
  const { words } = table;
  if (turned) return `Jar, what else there was: ${missed(table).slice(0, 16).join(', ')}`;
  if (!words.length) return 'Jar, empty';
  return `Jar${isFull(table) ? ', full' : ''}: ${words.join(', ')}`;
}
