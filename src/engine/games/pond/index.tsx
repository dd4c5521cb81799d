import { useEffect, useState } from 'react';
import { PixelRatio } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { scheduleOnUI } from 'react-native-worklets';
import { useScene } from '@/kit/canvas/scene';
import { useTouches } from '@/kit/canvas/touches';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { hex } from '@/kit/numbers/colour';
import { hashSeed, rng } from '@/kit/numbers/random';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { drawPond, freeArt, newArt } from './art';
import { pondColours } from './colours';
import { leavePond, movePond, newPond, type Pond as PondWorld, stepPond, touchPond } from './sim';
import { answer, POND_SOUNDS } from './sounds';
import { WORDS_HEIGHT, Words } from './Words';

/** What stands in for the games that are still to be made: still water with flowers afloat, which answers every touch. */
export default function Pond(game: OpenGame) {
  const area = useArea();
  const [{ make, art, ink, wordsBottom }] = useState(() => prepare(game, area)); // in a window of another size a game opens anew
  const [touched, setTouched] = useState(false);
  const [stayed, setStayed] = useState(false);
  const { paused, complete, ...tell } = useGame(game);
  useSounds(POND_SOUNDS);

  const { world, picture } = useScene(make, stepPond, drawPond, {
    art,
    paused,
    longestStep: 0.1, // a slow phone's minute is a minute too
    onEvent: (event) => {
      answer(event, tell);
      if (event.what === 'touch') setTouched(true);
      if (event.what === 'gather') {
        setStayed(true);
        if (!stayed) complete();
      }
    },
  });
  // On the thread that draws, and after its last frame.
  useEffect(() => () => scheduleOnUI(freeArt, art), [art]);

  return (
    <Stage game={game} ready portrait={(canvas) => drawPond(canvas, make(), area, art)}>
      <Surface
        gesture={useTouches(world, TOUCHES)}
        picture={picture}
        accessible
        accessibilityRole="button"
        accessibilityLabel="Pond with flowers"
        accessibilityActions={[{ name: 'activate', label: 'Touch the water' }]}
        onAccessibilityAction={() => touchMiddle(world)}
      />
      <Words touched={touched} stayed={stayed} color={ink} bottom={wordsBottom} />
    </Stage>
  );
}

function prepare({ name, top, bottom, dark, host }: OpenGame, { width, height }: PlayArea) {
  const size = { width, height, top: height * top, bottom: height * (1 - bottom) - WORDS_HEIGHT };
  const colours = pondColours(host.colors, dark);
  return {
    make: () => newPond(rng(hashSeed(name)), size, host.reduce_motion),
    art: newArt(colours, size, PixelRatio.get()),
    ink: hex(colours.ink),
    wordsBottom: height * bottom,
  };
}

function touchMiddle(world: SharedValue<PondWorld>) {
  world.modify((pond) => {
    'worklet';
    touchPond(pond, -1, pond.width / 2, (pond.top + pond.bottom) / 2);
    leavePond(pond, -1);
    return pond;
  });
}

const TOUCHES = { down: touchPond, move: movePond, up: leavePond };
