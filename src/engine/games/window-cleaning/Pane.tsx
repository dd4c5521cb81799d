import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useRef, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import type { OpenGame } from '../../open';
import { hourOf } from '../../shared/outdoors/scenery';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { roomOf } from '../../shared/stage/room';
import { Surface } from '../../shared/stage/Surface';
import { freeFilm, newFilm } from '../../shared/wiping/film';
import { freeWindow, paintWindow } from './art';
import { help, leave, move, touch } from './hands';
import { placesIn } from './places';
import { drawWindow } from './scene';
import { resting, stepWindow } from './sim';
import { windowAt } from './windows';
import { type Kept, newWindow, type Task, type WindowEvent } from './world';

type PaneProps = {
  game: OpenGame;
  number: number;
  kept: Kept;
  paused: boolean;
  onEvent: (event: WindowEvent) => void;
  /** Called once it can be seen, with the way to draw it for a picture of the game. */
  onReady: (number: number, portrait: (canvas: SkCanvas) => void) => void;
};

/** What is done to the glass next, as it is read aloud, and what a double tap does. */
const STATES: Record<Task, readonly [state: string, action: string]> = {
  soap: ['dirty', 'Rub foam on it'],
  wipe: ['full of foam', 'Draw the squeegee down'],
  polish: ['clean, with lines of water', 'Wipe them away'],
  clear: ['clear', 'Wave'],
};

const HANDS = { down: touch, move, up: leave, resting };

/** One window, from dirty to clear. */
export function Pane({ game, number, kept, paused, onEvent, onReady }: PaneProps) {
  const area = useArea();
  const look = windowAt(number);
  const noted = look.note !== undefined;
  const [places] = useState(() => placesIn(roomOf(game, area))); // in a window of another size a game opens anew
  const [hour] = useState(() => hourOf(new Date()));
  const [task, setTask] = useState(kept.task);
  const newest = useRef(kept);
  const [bare, setBare] = useState(kept.bare);
  const { dark, host } = game;
  const art = useArt(
    useCallback((size: PlayArea) => paintWindow(look, hour, places, dark, size), [look, hour, places, dark]),
    freeWindow,
  );
  const { act, picture, gesture } = useRestingScene(
    () => newWindow(places, look.doodle, host.reduce_motion, kept, noted),
    stepWindow,
    drawWindow,
    HANDS,
    {
      art,
      paused,
      onEvent(event: WindowEvent) {
        if (event.what === 'task') setTask(event.task);
        if (event.what === 'changed') {
          newest.current = event;
          setBare(event.bare);
        }
        onEvent(event);
      },
    },
  );

  useEffect(() => {
    if (!art) return;
    // With a film of its own, since the other one is in use on the thread that draws.
    const { effect, uniforms, textures } = art.film;
    onReady(number, (canvas) => {
      const film = newFilm(effect, uniforms, textures);
      drawWindow(canvas, newWindow(places, look.doodle, host.reduce_motion, newest.current, noted), area, { ...art, film });
      freeFilm(film);
    });
  }, [art, number, onReady, places, look, noted, host, area]);

  const [state, action] = STATES[task];
  const note = look.note && !bare && task === 'soap' ? [`A note says: ${look.note.join(' ')}`] : [];
  const more = task === 'clear' ? [look.says] : note;
  return (
    <Surface
      gesture={gesture}
      picture={picture}
      accessible
      accessibilityRole="button"
      accessibilityLabel={[`Window ${number + 1}, ${look.name}: ${state}.`, ...more].join(' ')}
      accessibilityLiveRegion="polite"
      accessibilityActions={[{ name: 'activate', label: action }]}
      onAccessibilityAction={() => {
        act(help);
      }}
    />
  );
}
