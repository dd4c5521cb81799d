/*
 * Makes the switch board a playable screen: one bundle of functions for state, steps, drawing and
 * touch goes to useToy, which gives back what is kept and the props for stage and surface. Events
 * of the board return through onEvent, which answers with sound and remembers a wall whose fuse
 * has dropped. Until the next wall comes, that memory takes the place of the kept state in labels
 * and words.
 */
import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/kit/look/theme';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { freeSwitches, paintSwitches } from './art';
import { drawBoard } from './draw';
import { HANDS } from './hands';
import type { Scene } from './machines';
import { Spots } from './Spots';
import { type BoardEvent, flip, knock, NEW_BOARD, newBoard, stepBoard } from './sim';
import { BOARD_SOUNDS, useBoardSounds } from './sounds';
import { placeBoard, placeWords, SWITCHES } from './walls';

/**
 * Made once, outside the component, so that each render passes the same object.
 */
const SWITCH_BOARD = {
  sounds: BOARD_SOUNDS,
  first: NEW_BOARD,
  place: placeBoard,
  paint: paintSwitches,
  free: freeSwitches,
  make: newBoard,
  step: stepBoard,
  draw: drawBoard,
  hands: HANDS,
};

const AFTERWARDS: Record<Scene, string> = {
  fan: 'The paperweight lay beside them.',
  train: 'The 19.04 will be a little late.',
  moths: 'The moths are trying next door.',
};

/**
 * Twenty-four switches, their lamps, and something that they set going in a window. When all are on, the fuse drops out, they fall back,
 * and another wall slides in.
 */
export default function SwitchBoard(game: OpenGame) {
  /** What has come to a stop because the fuse is out. */
  const [out, setOut] = useState<{ wall: number; on: string; scene: Scene }>();
  // Uses `answer` and `tell`, which are set further down, so it may only be called once both hooks
  // have returned.
  const onEvent = (event: BoardEvent) => {
    answer(event);
    if (event.what === 'next') setOut(undefined);
    if (event.what !== 'dropped') return;
    tell.complete();
    // The kept wall is already one ahead: if it says 3, this is wall 2, read out as "Wall 3". Its
    // switches are noted as all on.
    setOut({ wall: event.kept.wall - 1, on: '1'.repeat(SWITCHES), scene: event.scene });
  };
  const { kept, place, act, tell, paused, stage, surface } = useToy(game, SWITCH_BOARD, onEvent);
  const answer = useBoardSounds(game, tell, paused);
  const onFlip = useCallback((index: number) => void act(flip, index), [act]);
  const onKnock = useCallback(() => void act(knock), [act]);

  const { wall, on } = out ?? kept;
  // Counts the ones: "0110" becomes "11", so 2. The first hint shows only while this and the kept
  // wall are both 0.
  const lit = on.replaceAll('0', '').length;
  const words = placeWords(place);
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        <View
          accessible
          accessibilityLabel={`Wall ${wall + 1}, ${out ? 'the fuse is out' : `${lit} of ${SWITCHES} on`}`}
          accessibilityLiveRegion="polite"
          style={styles.wall}
        />
        <Spots place={place} wall={wall} on={on} disabled={out !== undefined} onFlip={onFlip} onKnock={onKnock} />
      </Surface>
      <View style={[styles.words, { left: words.x, width: words.width }]}>
        <Line game={{ bottom: 1 - (words.y + space.sm) / place.floor }}>
          {kept.wall + lit === 0 ? 'Flick a switch, or a whole row.' : undefined}
        </Line>
      </View>
      <Line>{out && AFTERWARDS[out.scene]}</Line>
    </Stage>
  );
}

/**
 * The wall's view is there for screen readers, a single point in size; neither it nor the words
 * take touches from the board.
 */
const styles = StyleSheet.create({
  wall: { position: 'absolute', width: 1, height: 1, pointerEvents: 'none' },
  words: { position: 'absolute', top: 0, bottom: 0, pointerEvents: 'none' },
});
