import { useCallback, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useHeardAtOnce } from '../../shared/rest/useHeardAtOnce';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { freeSwitches, paintSwitches } from './art';
import { drawBoard } from './draw';
import { HANDS } from './hands';
import { Spots } from './Spots';
import { type BoardEvent, flip, NEW_BOARD, newBoard, stepBoard } from './sim';
import { BOARD_SOUNDS, useBoardSounds } from './sounds';
import { placeBoard, placeWords, SWITCHES } from './walls';

/** Twenty-four switches and their lamps. When all are on, the fuse drops out, they fall back, and another wall slides in. */
export default function SwitchBoard(game: OpenGame) {
  const area = useArea();
  const { dark, host } = game;
  const [first, keep] = useKept(game, NEW_BOARD);
  const kept = useRef(first);
  /** What stands on the wall, and whether its fuse is out. */
  const [shown, setShown] = useState({ ...first, out: false });
  const { paused, complete, ...tell } = useGame(game);
  useSounds(BOARD_SOUNDS);

  const [place] = useState(() => placeBoard(area, game.top, game.bottom)); // in a window of another size a game opens anew
  const art = useArt(
    useCallback((size: PlayArea) => paintSwitches(dark, place, size), [dark, place]),
    freeSwitches,
  );

  const words = placeWords(place, shown.on);
  const answer = useBoardSounds(game, { ...tell, paused });
  const onEvent = (event: BoardEvent) => {
    answer(event);
    if (!('kept' in event)) return;
    kept.current = event.kept;
    keep(event.kept);
    if (event.what === 'dropped') {
      complete();
      setShown((wall) => ({ ...wall, out: true }));
    } else setShown({ ...event.kept, out: false });
  };
  const make = () => newBoard(first, place, host.reduce_motion);
  const hands = useHeardAtOnce(HANDS, onEvent);
  const { act, picture, gesture } = useRestingScene(make, stepBoard, drawBoard, hands, { art, paused, onEvent });

  const onFlip = useCallback(
    (index: number) => {
      act(flip, index);
    },
    [act],
  );
  const lit = shown.on.replaceAll('0', '').length;
  const state = shown.out ? 'the fuse is out' : `${lit} of ${SWITCHES} on`;
  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={(canvas) => art && drawBoard(canvas, newBoard(kept.current, place, host.reduce_motion), area, art)}
    >
      <Surface gesture={gesture} picture={picture}>
        <View accessible accessibilityLabel={`Wall ${shown.wall + 1}, ${state}`} accessibilityLiveRegion="polite" style={styles.wall} />
        <Spots place={place} wall={shown.wall} on={shown.on} disabled={shown.out} onFlip={onFlip} />
      </Surface>
      <View style={[styles.words, { left: words.x, width: words.width }]}>
        <Line game={{ ...game, bottom: 1 - words.y / area.height }}>{shown.wall === 0 ? hintAt(lit) : undefined}</Line>
      </View>
    </Stage>
  );
}

/** The first wall says how to play, and what one may wonder about. */
function hintAt(lit: number) {
  if (lit === 0) return 'Flick a switch, or run a finger along a row.';
  if (lit >= SWITCHES / 3 && lit < SWITCHES) return 'What if all of them were on?';
}

const styles = StyleSheet.create({
  wall: { position: 'absolute', width: 1, height: 1, pointerEvents: 'none' },
  words: { position: 'absolute', top: 0, bottom: 0, pointerEvents: 'none' },
});
