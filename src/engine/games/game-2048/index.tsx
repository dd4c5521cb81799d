/*
 * Joins the puzzle, which holds the true board and its moves, to the world, which moves and draws
 * the blocks. A swipe or a blow comes out of the world as an event and becomes a move of the
 * puzzle; the puzzle's listener then turns the new state into a change, and `take` brings that
 * back into the world. Undo and a new game come in by the same listener, so the world follows the
 * puzzle whatever caused the change. Words, tools and what a screen reader finds lie over the
 * drawn surface.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { T } from '@/kit/controls/T';
import { fadeIn } from '@/kit/look/motion';
import { radius, space } from '@/kit/look/theme';
import { useAmbient } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { PuzzleRow } from '../../shared/puzzle/PuzzleRow';
import { usePuzzle } from '../../shared/puzzle/usePuzzle';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { Said } from '../../shared/words/Said';
import { Tool } from '../../shared/words/Tool';
import { type Art, draw2048, freeArt, paintArt } from './art';
import { INK } from './colours';
import { describe, GAME_2048 } from './game';
import { HANDS } from './hands';
import { middle, type Places, placesIn } from './places';
import { celebrate, changeOf, type Puzzle2048 } from './play';
import { type Cells, isStuck, SIDE, type Way } from './rules';
import { answer, SOUNDS_2048 } from './sounds';
import { type Breathing, wordsFor } from './words';
import { newWorld, stepWorld, take, type World } from './world';

/** The board as a thing; what lies on it is the puzzle's. */
const clayOn = (puzzle: Puzzle2048): Toy<object, Places, World, Art> => ({
  sounds: SOUNDS_2048,
  first: {},
  place: placesIn,
  paint: (places, { dark }) => paintArt(places, dark),
  free: freeArt,
  // Reads the puzzle at the moment of making, so a world made later begins with the board as it is
  // then, not as it was at the start.
  make(_, places, still) {
    const { cells, tallest } = puzzle.now().table;
    return newWorld(places, cells, tallest, still);
  },
  step: stepWorld,
  draw: draw2048,
  hands: HANDS,
});

/** Blocks of clay that slide and knead into one. The first of each size jumps onto a pyramid; a breath carries the smallest away. */
export default function Game2048(game: OpenGame) {
  const puzzle = usePuzzle(game, GAME_2048, { told: 0, breathed: false });
  // The function form builds the toy once; later renders pass on the same object.
  const [clay] = useState(() => clayOn(puzzle));
  const now = puzzle.use();
  const { cells } = now.table;
  const [breathing, setBreathing] = useState<Breathing>('no');
  // The wind blows for as long as `breathing` is not 'no', so each path out of a breath has to set
  // it back.
  useAmbient(game.host.sound && breathing !== 'no' ? 'wind' : undefined, 0.5);

  const toy = useToy(game, clay, (event) => {
    answer(event, toy.tell);
    if (event.what === 'swipe') swipe(event.way);
    if (event.what === 'breath') setBreathing(event.on ? 'out' : 'no');
    if (event.what !== 'blow') return;
    // A breath that goes on makes two moves: 'breath' for the first size, then 'longer' for the
    // second.
    puzzle.move(event.longer ? 'longer' : 'breath');
    puzzle.remember({ breathed: true });
    // The first blow leads from 'out' to 'longer', the second to 'no'. If the breath was already
    // over, it stays 'no'; otherwise the words and the wind would begin again with nothing to end
    // them.
    setBreathing((before) => (event.longer || before === 'no' ? 'no' : 'longer'));
  });
  const { act, place: places, tell } = toy;
  const swipe = (way: Way) => {
    // A move that was refused gives the blocks nothing to slide to, so the world is told here to
    // show the refusal.
    if (puzzle.move(way)) return;
    puzzle.say('Nothing moves that way.');
    act(take, { how: 'refuse' });
  };
  // What `listen` returns is handed to React as the clean-up, for when the puzzle changes or the
  // screen goes.
  useEffect(
    () =>
      puzzle.listen((now, before) => {
        // The state before is needed too: a slide is worked out again from the old cells, to learn
        // where each block goes.
        act(take, changeOf(now, before));
      }),
    [puzzle, act],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it tells the app stays the same
  useEffect(
    () =>
      celebrate(
        puzzle,
        () => tell.complete(),
        (breaths) => tell.best({ score: breaths, lower: true }),
      ),
    [puzzle],
  );

  const say = wordsFor(now, breathing);
  return (
    <Stage {...toy.stage}>
      <Surface {...toy.surface}>
        {toy.stage.ready && <Rows cells={cells} places={places} />}
        {toy.stage.ready && <Ways places={places} onSlide={swipe} />}
      </Surface>
      {toy.stage.ready && (
        <>
          <View style={[styles.wall, { top: places.wordsTop }]} accessibilityLiveRegion="polite">
            {say && (
              <Animated.View key={say} entering={fadeIn(300)}>
                <T variant="label" center color={INK}>
                  {say}
                </T>
              </Animated.View>
            )}
          </View>
          {(now.moves.length > 0 || now.canUndo || isStuck(cells)) && (
            <PuzzleRow puzzle={puzzle} ink={INK} top={places.toolsTop} another="New game">
              <View style={breathing === 'no' && isStuck(cells) && styles.asked}>
                <Tool
                  icon="weather-windy"
                  label="Breathe"
                  ink={INK}
                  onPress={() => {
                    // This only starts the breath in the world. The board changes when 'blow'
                    // arrives, after 4 seconds, just as for a breath held by a finger.
                    act(take, { how: 'breathe' });
                  }}
                />
              </View>
            </PuzzleRow>
          )}
        </>
      )}
      <Said>{now.says}</Said>
    </Stage>
  );
}

/** The board, to be read row by row. */
function Rows({ cells, places }: { cells: Cells; places: Places }) {
  const { x, board } = places;
  return Array.from({ length: SIDE }, (_, row) => {
    // Cells hold powers, and 0 is an empty place: 1, 0, 3, 3 in the first row is read as "Row 1:
    // 2, empty, 8, 8".
    const label = describe(cells, row);
    // Half a pitch above the middle is the row's upper edge. With a height of one pitch the rows
    // meet without a gap.
    const top = middle(places, 0, row).y - board.pitch / 2;
    return (
      <View
        // biome-ignore lint/suspicious/noArrayIndexKey: a row is its place
        key={row}
        accessible
        role="img"
        accessibilityLabel={label}
        style={[styles.row, { left: x, top, width: board.width, height: board.pitch }]}
      />
    );
  });
}

/**
 * Counted in cells, where `middle` adds a half: 1.5 is the centre of four, 2 pitches in. -0.4 and
 * 3.4 come to 0.1 and 3.9 pitches, just within the outer edges.
 */
const WAYS: readonly { way: Way; column: number; row: number }[] = [
  { way: 'left', column: -0.4, row: 1.5 },
  { way: 'right', column: 3.4, row: 1.5 },
  { way: 'up', column: 1.5, row: -0.4 },
  { way: 'down', column: 1.5, row: 3.4 },
];

/** For those who can't swipe: each edge of the board is a button. */
function Ways({ places, onSlide }: { places: Places; onSlide: (way: Way) => void }) {
  return WAYS.map(({ way, column, row }) => (
    <Spot key={way} label={`Slide ${way}`} {...middle(places, column, row)} width={48} onActivate={() => onSlide(way)} />
  ));
}

/**
 * Words and rows take no touches themselves, so that fingers reach what lies beneath them.
 */
const styles = StyleSheet.create({
  wall: { position: 'absolute', left: space.lg, right: space.lg, pointerEvents: 'none' },
  asked: { borderRadius: radius.pill, backgroundColor: 'rgba(243,241,234,0.2)' },
  row: { position: 'absolute', pointerEvents: 'none' },
});
