import { ImageFormat, type SkCanvas } from '@shopify/react-native-skia';
import { createContext, type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { newSurface } from '@/kit/canvas/surface';
import { useArea } from '@/kit/frame/area';
import { fadeIn } from '@/kit/look/motion';
import { hasSnapshot, leaveSnapshot, reportStatus } from '../../inbox';
import type { OpenGame } from '../../open';
import { PerfSampler } from './PerfSampler';
import { type Busy, type Room, roomOf } from './room';

export type StageProps = {
  game: OpenGame;
  /** Whether the game can be seen: its art is painted, its first picture stands. */
  ready: boolean;
  /** Draws the game as it stands, for the picture that covers its next opening. Points, like the window. */
  portrait?: (canvas: SkCanvas) => void;
  /** Where the hand works: words and buttons of the stage stay outside. */
  busy?: Busy;
  children: ReactNode;
};

/** The game around: whether it can be seen, and where words may lie. */
export const OnStage = createContext<{ stands: boolean; room?: Room; busy?: Busy }>({ stands: true });

/** Around every game: it fades in, says when it stands, and leaves a picture of itself for its next opening. */
export function Stage({ game, ready, portrait, busy, children }: StageProps) {
  const { name, inbox, dark, host } = game;
  const area = useArea();
  const [from, to] = [busy?.top, busy?.bottom];
  const around = useMemo(
    () => ({
      stands: ready,
      room: roomOf(game, area),
      busy: from === undefined || to === undefined ? undefined : { top: from, bottom: to },
    }),
    [ready, game, area, from, to],
  );
  // Under its own picture from the last visit it has to stand there at once.
  const [entering] = useState(() => (hasSnapshot(inbox, name, dark) ? undefined : fadeIn(400)));

  useEffect(() => {
    if (!ready) return;
    // After two frames, so that the game is there when the app takes its picture away.
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(() => reportStatus(inbox, 'ready', name));
    });
    return () => cancelAnimationFrame(frame);
  }, [ready, inbox, name]);

  const touched = usePortrait(game, ready, portrait);

  return (
    <Animated.View
      entering={entering}
      style={StyleSheet.absoluteFill}
      onTouchStart={touched}
      onTouchMove={touched}
      onPointerDown={touched}
      onPointerMove={touched}
    >
      <OnStage value={around}>{children}</OnStage>
      {host.perf_every && <PerfSampler game={name} inbox={inbox} seconds={host.perf_every} />}
    </Animated.View>
  );
}

/** Pixels for each point: it is seen for a moment. */
const SCALE = 0.75;
const SETTLED_MS = 1500;
const BETWEEN_MS = 20_000;
/** Painting it can take longer than many frames: it waits until the hand has been away for so long. */
const AWAY_MS = 1500;
/** If the picture is painted so quickly, it is taken after each move as well: the next opening shows no older board. */
const QUICK_MS = 40;
const AFTER_MOVE_MS = 1200;

/** Taken while the game is open: at its end the drawing thread may have let go of the art already. */
function usePortrait({ name, inbox, dark }: OpenGame, ready: boolean, portrait: StageProps['portrait']) {
  const { width, height } = useArea();
  const newest = useRef(portrait);
  const quick = useRef(false);
  const touchedAt = useRef(-AWAY_MS);
  const takenAt = useRef(0);
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined);
  const touched = useCallback(() => {
    touchedAt.current = performance.now();
  }, []);
  useEffect(() => () => clearTimeout(waiting.current), []);
  const take = useCallback(() => {
    clearTimeout(waiting.current);
    const wait = touchedAt.current + AWAY_MS - performance.now();
    if (wait > 0) {
      waiting.current = setTimeout(take, wait);
      return;
    }
    const from = performance.now();
    const jpeg = newest.current && paintPortrait(width, height, newest.current);
    if (jpeg) leaveSnapshot(inbox, name, dark, jpeg);
    takenAt.current = performance.now();
    quick.current = takenAt.current - from < QUICK_MS;
  }, [width, height, inbox, name, dark]);
  useEffect(() => {
    newest.current = portrait;
    if (!quick.current) return;
    const timer = setTimeout(take, AFTER_MOVE_MS);
    return () => clearTimeout(timer);
  });
  useEffect(() => {
    if (!ready || width <= 0) return;
    const first = setTimeout(take, SETTLED_MS);
    // Where nobody has played since, the last one still holds.
    const later = setInterval(() => touchedAt.current > takenAt.current && take(), BETWEEN_MS);
    return () => {
      clearTimeout(first);
      clearInterval(later);
    };
  }, [ready, width, take]);
  return touched;
}

function paintPortrait(width: number, height: number, draw: (canvas: SkCanvas) => void) {
  const surface = newSurface(Math.round(width * SCALE), Math.round(height * SCALE));
  if (!surface) return;
  const canvas = surface.getCanvas();
  canvas.scale(SCALE, SCALE);
  draw(canvas);
  surface.flush();
  const image = surface.makeImageSnapshot();
  const jpeg = image.encodeToBase64(ImageFormat.JPEG, 80);
  image.dispose();
  surface.dispose();
  return jpeg;
}
