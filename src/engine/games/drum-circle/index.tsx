import { useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawCircle, freeCircle, paintCircle } from './art';
import { asksIn, busyAtNight, busyOn, FRIENDS, placeCircle } from './looks';
import {
  type CircleEvent,
  FIRST,
  type Kept,
  layHand,
  leaveCircle,
  lightAgain,
  moveCircle,
  newCircle,
  resting,
  slap,
  stepCircle,
  strikeSkin,
  touchCircle,
} from './sim';
import { CIRCLE_SOUNDS, useCircleSounds } from './sounds';

const CIRCLE = {
  sounds: CIRCLE_SOUNDS,
  first: FIRST,
  place: placeCircle,
  busy: busyOn,
  paint: paintCircle,
  free: freeCircle,
  make: newCircle,
  step: stepCircle,
  draw: drawCircle,
  hands: { down: touchCircle, move: moveCircle, up: leaveCircle, resting },
};

/**
 * A beat by a fire brings five friends out of the dark. A flat hand ends it with one stroke; then the sparks come back as fireflies, and
 * blink as I drummed.
 */
export default function DrumCircle(game: OpenGame) {
  const onEvent = (event: CircleEvent) => {
    answer(event);
    if (event.what === 'last' || event.what === 'lulled') tell.complete();
    if (event.what === 'sleep') setSleeps(true);
    if (event.what === 'again') setSleeps(false);
  };
  const { kept, place, act, tell, stage, surface } = useToy(game, CIRCLE, onEvent);
  const answer = useCircleSounds(game, tell);
  const [sleeps, setSleeps] = useState(kept.over);

  const { x, y, r } = place;
  return (
    <Stage {...stage} busy={sleeps ? busyAtNight(place) : stage.busy}>
      <Surface {...surface} accessibilityLabel={`Drum, ${counted(kept.strokes, 'stroke')}, ${counted(kept.friends, 'friend')} at the fire`}>
        {stage.ready && !kept.over && (
          <>
            <Spot label="Middle of the drum" x={x} y={y} width={0.8 * r} onActivate={() => act(strikeSkin, 0)} />
            <Spot label="Edge of the drum" x={x + 0.75 * r} y={y} width={0.4 * r} onActivate={() => act(strikeSkin, 1)} />
            <Spot label="Slap with two fingers" x={x - 0.75 * r} y={y} width={0.4 * r} onActivate={() => act(slap)} />
            {kept.friends > 0 && asksIn(kept.round) !== 'lull' && (
              <Spot
                label="Lay a flat hand on the drum"
                x={x}
                y={y + 0.55 * r}
                width={0.6 * r}
                height={0.25 * r}
                onActivate={() => act(layHand)}
              />
            )}
          </>
        )}
      </Surface>
      {sleeps ? <Onward say={endOf(kept)} label="Light the fire" onPress={() => act(lightAgain)} /> : <Line>{wordsFor(kept)}</Line>}
      <Said>{saidOf(kept)}</Said>
    </Stage>
  );
}

/** Strokes from one hint at the end to the next. */
const AGAIN = 30;

function wordsFor({ round, friends, strokes, asleep, over }: Kept) {
  if (over) return undefined;
  if (asksIn(round) === 'lull') {
    if (strokes > AGAIN * (asleep + 1)) return 'Slower. Let each stroke fade before the next.';
    return asleep === 0 ? 'Nobody can sleep. Drum slowly.' : asleep === 1 ? 'The next one wants it slower still.' : undefined;
  }
  // Who was busy drumming has not read it: in other words it comes again.
  if (friends === FRIENDS.length)
    return Math.floor(strokes / AGAIN) % 2
      ? 'Rest your hand on the drum, and they all stop with you.'
      : 'They go on until your hand lies still on the skin.';
  switch (asksIn(round)) {
    case 'beat':
      return strokes === 0 ? 'Drum a steady beat. Somebody is listening.' : undefined;
    case 'answer':
      return friends === 0
        ? strokes === 0
          ? 'They want to learn something tonight.'
          : undefined
        : friends === 1
          ? 'He plays a bar. The next one is yours.'
          : undefined;
    case 'echo':
      return friends === 0
        ? strokes === 0
          ? 'They remember what you taught them. Do you?'
          : undefined
        : friends === 1
          ? 'Listen for a bar. Then play it back.'
          : undefined;
    case 'slap':
      if (friends > 0) return undefined;
      return strokes < 4 ? 'The wood is damp. Two fingers at once.' : 'One finger dries it too, in its own time.';
  }
}

/** How the fireflies blink, and who is to blame. */
function endOf({ beats, friends, round }: Kept) {
  if (asksIn(round) === 'lull') return 'All five are asleep. Tiptoe.';
  if (friends < FRIENDS.length) return `${counted(friends, 'friend')}, one stroke. The others heard it, too.`;
  if (asksIn(round) === 'answer') return 'They will hum that for weeks.';
  if (asksIn(round) === 'echo') return 'You know all five by heart.';
  const gaps = beats.slice(1).map((at, n) => at - beats[n]);
  const even = Math.max(...gaps) < 1.25 * Math.min(...gaps);
  return even ? 'The fireflies keep your beat.' : 'The fireflies have your rhythm. Nobody told them to.';
}

function saidOf({ round, friends, asleep, over }: Kept) {
  if (asksIn(round) === 'lull')
    return over ? 'All are asleep. It is night.' : asleep > 0 ? `The ${FRIENDS[asleep - 1].name} is asleep.` : 'All five are awake.';
  if (over) return 'All end on one stroke. It is night.';
  return friends > 0 ? `The ${FRIENDS[friends - 1].name} has come to the fire.` : '';
}
