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

/**
 * How much light lies on the muscles, where the fingers must stay visible, and how much around them. By day green light on skin makes
 * it look dead, so it stands around.
 */
const LOOK = {
  dark: { on: { calm: 1, warm: 0.7, cool: 0.7 }, around: { calm: 0.45, warm: 0.5, cool: 0.3 }, cool: COOL, calm: undefined },
  light: { on: { calm: 0.55, warm: 0.4, cool: 0.5 }, around: { calm: 0.7, warm: 0.8, cool: 0.9 }, cool: '#3DB79C', calm: '#7FAE62' },
};
/** In the figure's units. */
const FIST_RISE = 7;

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
  const { on, around, cool: coolInk, calm: calmInk } = LOOK[dark ? 'dark' : 'light'];
  // The large muscles lie under clothes.
  const clothed = useDerivedValue(() => (dark ? 1 : clamp((focus.r.value - 10) / 4, 0, 1)));
  const resting = useDerivedValue(() => on.calm * clothed.value * glow.value * (1 - 0.6 * whole.value));
  const worked = {
    warm: useDerivedValue(() => on.warm * warm.value),
    cool: useDerivedValue(() => on.cool * clothed.value * cool.value),
  };
  const spilt = {
    resting: useDerivedValue(() => around.calm * glow.value * (1 - whole.value)),
    cool: useDerivedValue(() => around.cool * cool.value),
    warm: useDerivedValue(() => around.warm * warm.value),
    spread: useDerivedValue(() => 1.7 * spread.value),
  };
  // A fist lies higher than an open hand.
  const ringed = { ...focus, cy: useDerivedValue(() => focus.cy.value - FIST_RISE * fists.value) };
  // Each ring comes out of the air: it would flash if it were there at once.
  const squeezed = useDerivedValue(() => squeeze.shown.value * clamp((FAR - squeeze.size.value) / 0.7, 0, 1));

  const aroundThem = (
    <>
      <SpotPair focus={focus} color={calmInk ?? accent} opacity={spilt.resting} scale={2.6} />
      <SpotPair focus={focus} color={coolInk} opacity={spilt.cool} scale={spilt.spread} />
      <SpotPair focus={ringed} color={WARM} opacity={spilt.warm} scale={spilt.spread} />
    </>
  );
  return (
    <>
      <BodyCanvas
        width={width}
        height={height}
        dark={dark}
        aura={aura}
        fists={fists}
        behind={!dark && aroundThem}
        inside={
          <>
            <SpotPair focus={focus} color={accent} opacity={resting} />
            <SpotPair focus={focus} color={COOL} opacity={worked.cool} scale={spread} />
            <SpotPair focus={ringed} color={WARM} opacity={worked.warm} scale={spread} />
          </>
        }
        outside={
          <>
            {dark && aroundThem}
            <Wave focus={ringed} color={WARM} size={squeeze.size} opacity={squeezed} />
            <Wave focus={ringed} color={coolInk} size={ripple.size} opacity={ripple.shown} />
          </>
        }
      />
      <Badge key={g.index} effort={effort} secsLeft={Math.ceil(g.stepLeft)} dark={dark} accent={accent} />
    </>
  );
}
