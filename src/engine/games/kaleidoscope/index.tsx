import { useEffect, useState } from 'react';
import { clamp } from '@/kit/numbers/random';
import { useTimers } from '@/kit/time/timers';
import { onMotion } from '@/platform/motion';
import { snapshotOf } from '../../inbox';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Looks, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { freeTube, paintTube } from './art';
import { drawTube, freeStars } from './draw';
import { HANDS } from './hands';
import { GLASS, MOST_PHOTOS, PHOTO } from './looks';
import { dropBit, leanTube, pressEye, stepTube, turnOn } from './sim';
import { answer, TUBE_SOUNDS } from './sounds';
import { busyOn, FIRST, type Kept, newWorld, type Place, placeTube, TRAY, type TubeEvent } from './tube';
import { heardFor, labelFor, lineFor, nameOf } from './words';

/** Where one makes pictures: the last of them lie in the drawer, as photographs. */
const MADE_IN = ['mandala_draw', 'watercolor', 'sand_art', 'light_painting', 'flow_field', 'fluid_swirl', 'zen_garden', 'magna_doodle'];

function kaleidoscopeFor({ inbox, dark }: OpenGame) {
  const photos = MADE_IN.flatMap((name) => snapshotOf(inbox, name, dark) ?? []).slice(0, MOST_PHOTOS);
  return {
    photos: photos.length,
    sounds: TUBE_SOUNDS,
    first: FIRST,
    place: placeTube,
    busy: busyOn,
    paint: (place: Place, looks: Looks) => paintTube(place, looks, photos),
    free: freeTube,
    make: (kept: Kept, place: Place, still: boolean) => newWorld(kept, place, still, photos.length),
    step: stepTube,
    draw: drawTube,
    end: freeStars,
    hands: HANDS,
  };
}

/** How often the phone tells how it is held, and how far it leans when it lies on its side. */
const TELLS_MS = 60;

/** Bits of glass that really fall, behind three mirrors. A star that is kept throws its colours on the wall, and then stands in the window. */
export default function Kaleidoscope(game: OpenGame) {
  const { after } = useTimers();
  const [toy] = useState(() => kaleidoscopeFor(game));
  const [line, setLine] = useState<string>();
  const [heard, setHeard] = useState('');
  const onEvent = (event: TubeEvent) => {
    answer(event, tell, after);
    if (event.what === 'drawer') tell.complete();
    setLine((before) => lineFor(event, newest.current) ?? before);
    setHeard((before) => heardFor(event) ?? before);
  };
  const { kept, newest, place, act, tell, paused, stage, surface } = useToy(game, toy, onEvent);

  useEffect(() => {
    if (paused) return;
    let last = 0;
    return onMotion(({ x, y, z }) => {
      const lean = clamp(-1.4 * (x / Math.max(0.3, Math.hypot(x, y, z))), -1, 1);
      if (Math.abs(lean - last) < 0.06) return;
      last = lean;
      act(leanTube, lean);
    }, TELLS_MS);
  }, [paused, act]);

  const { x, y, scale, tray } = place;
  const things =
    kept.turned > 2 * Math.PI ? Array.from({ length: 6 }, (_, i) => (i < 6 - toy.photos ? GLASS + i : PHOTO + 6 * (5 - i))) : [];
  const isNew = kept.turned < 0.5;
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        <Spot
          label={`${labelFor(kept)}. Turn the tube`}
          x={x}
          y={y - 120 * scale}
          width={300 * scale}
          height={110 * scale}
          onActivate={() => act(turnOn)}
        />
        <Spot label="Keep this star" x={x} y={y + 30 * scale} width={180 * scale} onActivate={() => act(pressEye)} />
        {things.map((kind, i) => (
          <Spot
            key={kind}
            label={`Drop in ${nameOf(kind)}`}
            x={tray.x + (i - 2.5) * TRAY.each * tray.scale}
            y={tray.y}
            width={TRAY.each * tray.scale}
            onActivate={() => act(dropBit, kind)}
          />
        ))}
      </Surface>
      <Line>{line ?? (isNew ? 'Turn the tube.' : undefined)}</Line>
      <Said>{heard}</Said>
    </Stage>
  );
}
