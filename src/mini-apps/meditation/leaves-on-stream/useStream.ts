import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { haptics, playSound, useAmbient, useArea, useInterval, useJournal, usePersistentState, useSounds } from '@/kit';
import { useLetters } from '@/kit/canvas/letters';
import { useArt, useScene } from '@/kit/canvas/scene';
import { SHARP } from '@/kit/canvas/still';
import { wrapText } from '@/kit/canvas/written';
import type { PlayArea } from '@/kit/frame/area';
import { nameIn } from '@/kit/memory/likeness';
import { useFlow } from '../scenes/flow';
import { drawScene, freeScene, paintScene, type SceneArt } from './art';
import { HAND, writeOnLeaf } from './leafArt';
import {
  addLeaf,
  driftBy,
  emptyLeaf,
  freeWords,
  lineRoom,
  MOST_LINES,
  newStream,
  openingLeaves,
  type Stream,
  stepStream,
  thoughtLeaf,
} from './leaves';
import { noticed, STREAM_SPEEDS, type StreamSpeed } from './words';

type LeavesPrefs = { v: 1; released: number; speed: StreamSpeed; drifting: boolean; prefix: boolean; sound: boolean };

const FIRST: LeavesPrefs = { v: 1, released: 0, speed: 'slow', drifting: true, prefix: false, sound: true };

const USABLE = { speed: nameIn(STREAM_SPEEDS) };

export const useLeavesPrefs = () => usePersistentState('leaves-on-stream', FIRST, USABLE);

const SOUNDS = ['drop', 'rustle'];
const DRIFT_MS = 6500;

/** The stream and what is put on it. A thought stands only in `text`, and then only as a picture on its leaf. */
export function useStream() {
  const [{ speed, drifting, prefix, sound }, save] = useLeavesPrefs();
  const { px, water } = STREAM_SPEEDS[speed];
  const area = useArea();
  const seen = area.width > 0;
  const [text, setText] = useState('');
  const [begun, setBegun] = useState(false);
  const [visit, setVisit] = useState(0);
  const letters = useLetters('Manrope_600SemiBold', HAND.size);

  const art = useArt(paintScene, freeScene);
  const flow = useFlow(water);
  const draw = useCallback(
    (canvas: SkCanvas, stream: Stream, size: PlayArea, painted: SceneArt) => {
      'worklet';
      drawScene(canvas, stream, size, flow.value, painted);
    },
    [flow],
  );
  const onEvent = (event: Stream['events'][number]) => {
    if (event === 'landed') {
      playSound('drop', { volume: 0.45, rate: 0.85 + 0.25 * Math.random() });
      haptics.light();
      return;
    }
    setVisit((n) => n + 1);
    save((now) => ({ ...now, released: now.released + 1 }));
    useJournal.getState().addReleased('leaves-on-stream');
  };
  const { change, picture } = useScene(
    (size) => newStream(openingLeaves(size, px)),
    stepStream,
    draw,
    { art, onEvent, longestStep: 0.1 }, // a slow phone's leaves keep up with its water
  );
  useEffect(() => () => change(freeWords), [change]);

  useInterval(() => change(driftBy, emptyLeaf(Math.random, area, px)), seen && drifting ? DRIFT_MS : null);
  useSounds(SOUNDS);
  useAmbient(seen && sound ? 'stream' : null, 0.45);

  const place = () => {
    const thought = text.trim();
    if (!thought || !letters) return;
    const lines = wrapText(letters, prefix ? noticed(thought) : thought, lineRoom(area.width), MOST_LINES);
    const widest = Math.max(...lines.map(letters.width));
    const words = writeOnLeaf(letters, lines, 1.35 * SHARP); // as large as it is when it falls
    change(addLeaf, thoughtLeaf(Math.random, area, px, words, widest, lines.length));
    setBegun(true);
    setText('');
    Keyboard.dismiss();
    playSound('rustle', { volume: 0.35, rate: 1.1 });
    haptics.soft();
  };
  return { picture: art && picture, text, setText, place, begun, visit, longest: prefix ? 60 : 90 };
}
