import { useState } from 'react';
import { type SharedValue, useDerivedValue, useSharedValue } from 'react-native-reanimated';
import { type Clock, levelAt } from './clock';
import { type BreathPlan, EMPTY_PLAN } from './plan';

/** The breath as the scenes see it, at every frame. Only the engine writes it. */
export type BreathValues = {
  /** The level, from 0 for empty lungs to 1. */
  fill: SharedValue<number>;
  /** How far the phase has come. */
  p: SharedValue<number>;
  /** The phase's `KIND`. */
  kind: SharedValue<number>;
  /** The phase's place in the cycle, and how many there are. */
  idx: SharedValue<number>;
  n: SharedValue<number>;
  /** How far the cycle has come. */
  cycleU: SharedValue<number>;
  /** Seconds. They pass in every state. */
  time: SharedValue<number>;
  /** How far the session has come. */
  session: SharedValue<number>;
  /** From 0, the intro, to 1, a session. */
  stage: SharedValue<number>;
  plan: SharedValue<BreathPlan>;
};

export function useBreathValues(stage: number) {
  const values: BreathValues = {
    fill: useSharedValue(0),
    p: useSharedValue(0),
    kind: useSharedValue(0),
    idx: useSharedValue(0),
    n: useSharedValue(1),
    cycleU: useSharedValue(0),
    time: useSharedValue(0),
    session: useSharedValue(0),
    stage: useSharedValue(stage),
    plan: useSharedValue(EMPTY_PLAN),
  };
  return useState(values)[0]; // the same object at every render
}

/** One of them in steps too small to see, for what is costly to draw: between two steps it need not be drawn again. */
export const useSteps = (value: SharedValue<number>, step: number) => useDerivedValue(() => step * Math.round(value.value / step));

/** Shows the scenes where the clock stands. */
export function show(clock: Clock, values: BreathValues) {
  'worklet';
  const { plan, idx, t } = clock;
  const { dur, kind, start } = plan.phases[idx];
  const p = Math.min(1, t / dur);
  values.plan.value = plan;
  values.idx.value = idx;
  values.n.value = plan.phases.length;
  values.kind.value = kind;
  values.p.value = p;
  values.fill.value = levelAt(clock, p);
  values.cycleU.value = plan.total > 0 ? (start + Math.min(t, dur)) / plan.total : 0;
}
