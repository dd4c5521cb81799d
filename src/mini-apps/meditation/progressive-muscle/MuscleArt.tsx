import { useMemo } from 'react';
import { useDerivedValue } from 'react-native-reanimated';
import { hex, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import { clamp } from '@/kit/numbers/random';
import { BodyCanvas } from '../guided/body/BodyCanvas';
import { useFocus } from '../guided/body/regions';
import { SpotPair } from '../guided/body/Spots';
import type { GuidedArtProps } from '../guided/GuidedApp';
import { Badge, COOL, WARM } from './Badge';
import { type Effort, FAR, useFists, useTension } from './tension';
import { Wave } from './Wave';

/** The muscles that are worked: warm and squeezed while they are tensed, cool and wide when they are let go. */
export function MuscleArt({ g, width, height, dark, accent }: GuidedArtProps) {
  const step = g.live ? g.step : undefined;
  const effort = (step?.kind ?? 'idle') as Effort;
  const focus = useFocus(step?.region, 1400);
  const { warm, cool, glow, spread, squeeze, ripple } = useTension(effort, g.index, g.status === 'paused');

  const fists = useFists(effort === 'tense' && step?.region === 'hands');

  const [calm, hot, cold] = useMemo(() => [accent, WARM, COOL].map((colour) => parseColor(colour) ?? WHITE), [accent]);
  const aura = useDerivedValue(() => hex(mix(mix(calm, hot, warm.value), cold, cool.value)));
  // On the whole body a full light would hide the person, and around it there is the aura.
  const whole = useDerivedValue(() => clamp((focus.r.value - 18) / 16, 0, 1));
  const resting = useDerivedValue(() => glow.value * (1 - 0.6 * whole.value));
  // The fingers stay visible under the colour.
  const worked = { warm: useDerivedValue(() => 0.7 * warm.value), cool: useDerivedValue(() => 0.7 * cool.value) };
  const spilt = {
    resting: useDerivedValue(() => (dark ? 0.45 : 0.2) * glow.value * (1 - whole.value)),
    cool: useDerivedValue(() => 0.3 * cool.value),
    warm: useDerivedValue(() => 0.5 * warm.value),
    spread: useDerivedValue(() => 1.7 * spread.value),
  };
  // Each ring comes out of the air: it would flash if it were there at once.
  const squeezed = useDerivedValue(() => squeeze.shown.value * clamp((FAR - squeeze.size.value) / 0.7, 0, 1));

  return (
    <>
      <BodyCanvas
        width={width}
        height={height}
        dark={dark}
        aura={aura}
        fists={fists}
        inside={
          <>
            <SpotPair focus={focus} color={accent} opacity={resting} />
            <SpotPair focus={focus} color={COOL} opacity={worked.cool} scale={spread} />
            <SpotPair focus={focus} color={WARM} opacity={worked.warm} scale={spread} />
          </>
        }
        outside={
          <>
            <SpotPair focus={focus} color={dark ? accent : '#6E9A55'} opacity={spilt.resting} scale={2.6} />
            <SpotPair focus={focus} color={COOL} opacity={spilt.cool} scale={spilt.spread} />
            <SpotPair focus={focus} color={WARM} opacity={spilt.warm} scale={spilt.spread} />
            <Wave focus={focus} color={WARM} size={squeeze.size} opacity={squeezed} />
            <Wave focus={focus} color={COOL} size={ripple.size} opacity={ripple.shown} />
          </>
        }
      />
      <Badge key={g.index} effort={effort} secsLeft={Math.ceil(g.stepLeft)} dark={dark} accent={accent} />
    </>
  );
}
