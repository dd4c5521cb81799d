import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useArt } from '@/kit/canvas/scene';
import { T } from '@/kit/controls/T';
import { useArea } from '@/kit/frame/area';
import { fadeIn } from '@/kit/look/motion';
import { radius, space } from '@/kit/look/theme';
import { useAmbient, useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/board/Spot';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Said } from '../../shared/words/Said';
import { Tool } from '../../shared/words/Tool';
import { draw2048, freeArt, paintArt } from './art';
import { INK } from './colours';
import { describe, NOTHING } from './game';
import { HANDS } from './hands';
import { middle, type Places, placesIn, TOOLS } from './places';
import { boardOf, canGoBack, newPlay, type Player } from './play';
import { type Cells, isStuck, SIDE, type Way } from './rules';
import { answer, SOUNDS_2048 } from './sounds';
import { type Breathing, wordsFor } from './words';
import { type Change, newWorld, stepWorld, take, type World2048Event } from './world';

/** Blocks of clay that slide and knead into one. The first of each size jumps onto a pyramid; a breath carries the smallest away. */
export default function Game2048(game: OpenGame) {
  const area = useArea();
  const { paused, complete, best, ...tell } = useGame(game);
  const [kept, keep] = useKept(game, NOTHING);
  const { top, bottom, dark, host } = game;
  const told = useRef<(change: Change) => void>(undefined);
  const [{ places, play }] = useState(() => ({
    places: placesIn(area, top, bottom), // in a window of another size a game opens anew
    play: newPlay(kept, keep, Date.now, {
      show: (change) => told.current?.(change),
      onComplete: () => complete(),
      onTop: (breaths) => best({ score: breaths, lower: true }),
    }),
  }));
  const now = play.play();
  const board = boardOf(now);
  const [breathing, setBreathing] = useState<Breathing>('no');
  useSounds(SOUNDS_2048);
  useAmbient(host.sound && breathing !== 'no' ? 'wind' : undefined, 0.5);

  const onEvent = (event: World2048Event) => {
    answer(event, tell);
    if (event.what === 'swipe') play.swipe(event.way);
    if (event.what === 'breath') setBreathing(event.on ? 'out' : 'no');
    if (event.what === 'blow') {
      play.blow(event.longer);
      setBreathing((before) => (event.longer || before === 'no' ? 'no' : 'longer'));
    }
  };
  const art = useArt(
    useCallback(() => paintArt(places, dark), [places, dark]),
    freeArt,
  );
  const { act, picture, gesture } = useRestingScene(
    () => newWorld(places, board.cells, board.tallest, host.reduce_motion),
    stepWorld,
    draw2048,
    HANDS,
    { art, paused, onEvent },
  );
  useEffect(() => {
    told.current = (what) => {
      act(take, what);
    };
  }, [act]);

  const say = wordsFor(now, breathing);
  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={
        art &&
        ((canvas) => {
          const { cells, tallest } = boardOf(play.play.getState());
          draw2048(canvas, newWorld(places, cells, tallest, true), undefined, art);
        })
      }
    >
      <Surface gesture={gesture} picture={picture}>
        {art && <Rows cells={board.cells} places={places} />}
        {art && <Ways places={places} play={play} />}
      </Surface>
      {art && (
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
          <View pointerEvents="box-none" style={[styles.tools, { top: places.toolsTop }]}>
            <Tool icon="undo" label="Undo" ink={INK} disabled={!canGoBack(now)} onPress={play.undo} />
            <View style={breathing === 'no' && isStuck(board.cells) && styles.asked}>
              <Tool icon="weather-windy" label="Breathe" ink={INK} onPress={() => told.current?.({ how: 'breathe' })} />
            </View>
            <Tool icon="restart" label="New game" ink={INK} disabled={now.boards.length < 2} onPress={play.fresh} />
          </View>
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
    const label = describe(cells, row);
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

const WAYS: readonly { way: Way; column: number; row: number }[] = [
  { way: 'left', column: -0.4, row: 1.5 },
  { way: 'right', column: 3.4, row: 1.5 },
  { way: 'up', column: 1.5, row: -0.4 },
  { way: 'down', column: 1.5, row: 3.4 },
];

/** For those who can't swipe: each edge of the board is a button. */
function Ways({ places, play }: { places: Places; play: Player }) {
  return WAYS.map(({ way, column, row }) => (
    <Spot key={way} label={`Slide ${way}`} {...middle(places, column, row)} width={48} onActivate={() => play.swipe(way)} />
  ));
}

const styles = StyleSheet.create({
  wall: { position: 'absolute', left: space.lg, right: space.lg, pointerEvents: 'none' },
  tools: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: TOOLS,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
  },
  asked: { borderRadius: radius.pill, backgroundColor: 'rgba(243,241,234,0.2)' },
  row: { position: 'absolute', pointerEvents: 'none' },
});
