import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useArt } from '@/kit/canvas/scene';
import { T } from '@/kit/controls/T';
import { useArea } from '@/kit/frame/area';
import { fadeIn } from '@/kit/look/motion';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { Chair } from '../../shared/rival/Chair';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Said } from '../../shared/words/Said';
import { Tool } from '../../shared/words/Tool';
import { drawFour, freeArt, paintArt } from './art';
import { INK } from './colours';
import { NOTHING } from './game';
import { HANDS } from './hands';
import { placesIn, TOOLS } from './places';
import { armOf, canGoBack, newPlay, type Play, turnIn } from './play';
import { heightOf, ROWS } from './rules';
import { Spots } from './Spots';
import { answer, FOUR_SOUNDS } from './sounds';
import { ABOUT, wordsFor } from './words';
import { type Change, type FourEvent, newWorld, stepWorld, take } from './world';

/** Seven columns, and somebody opposite. When four stand in a row, the bar is pulled, and all discs hail onto the table. */
export default function ConnectFour(game: OpenGame) {
  const area = useArea();
  const { paused, complete, ...tell } = useGame(game);
  const [kept, keep] = useKept(game, NOTHING);
  const { top, bottom, dark, host } = game;
  const told = useRef<(change: Change) => void>(undefined);
  const [{ places, play }] = useState(() => ({
    places: placesIn(area, top, bottom), // in a window of another size a game opens anew
    play: newPlay(kept, keep, Math.random, { show: (change) => told.current?.(change), onComplete: () => complete() }),
  }));
  const now = play.play();
  /** What was tried in vain: a pull that was too short, or a full column. */
  const [tried, setTried] = useState<'bar' | 'full'>();
  /** Words wait until the last disc has landed, and has rung. */
  const [settled, setSettled] = useState(true);
  useSounds(FOUR_SOUNDS);

  const onEvent = (event: FourEvent) => {
    answer(event, tell);
    if (event.what === 'drop' && !play.drop(event.column)) {
      answer({ what: 'refuse' }, tell);
      if (heightOf(play.play.getState().cells, event.column) === ROWS) setTried('full');
    }
    if (event.what === 'pull') play.pull();
    if (event.what === 'nudge') setTried('bar');
    if (event.what === 'lift') setTried(undefined);
    if (event.what === 'lift' || event.what === 'rung' || event.what === 'landed') setSettled(true);
  };
  const art = useArt(
    useCallback(() => paintArt(places, dark), [places, dark]),
    freeArt,
  );
  const { act, picture, gesture } = useRestingScene(() => worldOf(now), stepWorld, drawFour, HANDS, { art, paused, onEvent });
  function worldOf(state: Play) {
    return newWorld(places, state.cells, turnIn(state), armOf(state), state.four, host.reduce_motion, state.slip);
  }
  useEffect(() => {
    told.current = (what) => {
      if (what.how === 'drop' && what.turn.side < 0) setSettled(false);
      act(take, what);
    };
  }, [act]);
  const painted = art !== undefined;
  useEffect(() => {
    if (!painted || paused) return;
    play.ask();
    return play.stop;
  }, [play, painted, paused]);

  const say = settled ? wordsFor(now, tried) : undefined;
  return (
    <Stage game={game} ready={painted} portrait={art && ((canvas) => drawFour(canvas, worldOf(play.play.getState()), undefined, art))}>
      <Surface gesture={gesture} picture={picture}>
        {painted && <Spots now={now} places={places} onDrop={play.drop} onPull={() => told.current?.({ how: 'pull' })} />}
      </Surface>
      {painted && (
        <View pointerEvents="box-none" style={[styles.below, { top: places.toolsTop }]}>
          <Tool icon="undo" label="Undo" ink={INK} disabled={!canGoBack(now)} onPress={play.undo} />
          <View style={styles.say}>
            {say && (
              <Animated.View key={say} entering={fadeIn(300)}>
                <T variant="caption" center color={INK}>
                  {say}
                </T>
              </Animated.View>
            )}
          </View>
          <Chair guest={now.saved.seat.guest} ink={INK} about={ABOUT} onChoose={play.invite} />
        </View>
      )}
      <Said>{now.says}</Said>
    </Stage>
  );
}

const styles = StyleSheet.create({
  below: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: TOOLS,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  say: { flex: 1, pointerEvents: 'none' },
});
