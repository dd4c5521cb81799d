import { useCallback, useEffect, useRef, useState } from 'react';
import { Easing, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets';
import { playSound, useSounds } from '@/kit';
import { useFrames } from '@/kit/canvas/scene';
import { STILL, stepClock } from './clock';
import { glide } from './glide';
import { type BreathBuilder, type BreathLength, type BreathStep, clean, countFor, LEAD, toPlan } from './plan';
import { type BreathSummary, type Cues, Schedule } from './schedule';
import { show, useBreathValues } from './values';

export type BreathStatus = 'intro' | 'running' | 'paused' | 'done';

type Options = {
  build: BreathBuilder;
  /** Whether a session begins with a moment to settle. */
  lead?: boolean;
  /** Starts a session of this length by itself, as soon as it is `ready`. */
  autoStart?: BreathLength;
  ready?: boolean;
  cues: Cues;
  /** Another one starts the preview anew. */
  previewKey?: string;
  onDone?: (summary: BreathSummary) => void;
};

type Practice = {
  status: BreathStatus;
  phase?: BreathStep;
  /** Another number for every step that begins. */
  seq: number;
  /** Whole seconds of the phase, and of the session. */
  second: number;
  elapsed: number;
  breaths: number;
  rounds: number;
};

const NOTHING_YET = { second: 0, elapsed: 0, breaths: 0, rounds: 0 };
const SOUNDS = ['breath-in', 'breath-out', 'hold', 'bell-soft'];
const FRAMES = { longestStep: 0.1 };

const TO_SESSION = glide(900, Easing.inOut(Easing.cubic));
const TO_INTRO = glide(700, Easing.inOut(Easing.cubic));
const TO_START = glide(900, Easing.inOut(Easing.quad));
export const TO_REST_MS = 1400;
const TO_REST = glide(TO_REST_MS);

/**
 * Runs breathing sessions. The clock walks through the phases on the UI thread. This thread plans the cycles, one ahead,
 * and hears of every phase, every second and the end.
 */
export function useBreath({ build, lead = true, autoStart, ready = true, cues, previewKey = '', onDone }: Options) {
  const values = useBreathValues(autoStart ? 1 : 0);
  const clock = useSharedValue({ ...STILL });
  const total = useSharedValue(0);
  const [schedule] = useState(() => new Schedule());
  const [summary, setSummary] = useState<BreathSummary>({ ms: 0, breaths: 0, rounds: 0 });
  const [practice, setPractice] = useState<Practice>(() => ({
    status: autoStart ? 'running' : 'intro',
    phase: autoStart ? (lead ? LEAD : clean(build(0, 0))[0]) : undefined,
    seq: 0,
    ...NOTHING_YET,
  }));
  useSounds(SOUNDS);
  useEffect(() => schedule.setCues({ sound: cues.sound, haptics: cues.haptics }), [schedule, cues.sound, cues.haptics]);
  useEffect(() => schedule.setOnDone(onDone));

  const finish = useCallback(
    (completed: boolean, ms: number) => {
      if (!schedule.finish(completed)) return undefined;
      const { breaths, done: rounds } = schedule;
      const summary = { ms: Math.round(ms), breaths, rounds };
      setSummary(summary);
      setPractice((now) => ({ ...now, status: 'done', breaths, rounds }));
      schedule.onDone?.(summary);
      return summary;
    },
    [schedule],
  );

  // What the clock tells of a session that is over, or begun anew, comes too late to count.
  const onAdvance = useCallback(
    (session: number, swapped: boolean, idx: number) => {
      if (session !== schedule.session || schedule.finished) return;
      if (swapped) {
        const next = schedule.swap();
        scheduleOnUI(() => {
          'worklet';
          if (clock.value.session === session) clock.value.next = next;
        });
      }
      const phase = schedule.cur[Math.min(idx, schedule.cur.length - 1)];
      schedule.enter(phase);
      const { breaths, done: rounds } = schedule;
      setPractice((now) => ({ ...now, phase, seq: now.seq + 1, second: 0, breaths, rounds }));
    },
    [schedule, clock],
  );
  const onTick = useCallback(
    (session: number, second: number, elapsed: number) => {
      if (session === schedule.session && !schedule.finished) setPractice((now) => ({ ...now, second, elapsed }));
    },
    [schedule],
  );
  const onEnd = useCallback(
    (session: number, ms: number) => {
      if (session === schedule.session) finish(true, ms);
    },
    [schedule, finish],
  );

  const onFrame = useCallback(
    (dt: number) => {
      'worklet';
      values.time.value += dt;
      const now = clock.value;
      if (!now.running || now.plan.phases.length === 0) return;
      const passed = stepClock(now, dt);
      show(now, values);
      if (now.preview) return;

      total.value = now.total;
      values.session.value = Math.min(1, now.total / now.target);
      if (passed === 'end') {
        values.fill.value = withTiming(0, TO_REST);
        scheduleOnRN(onEnd, now.session, now.total * 1000);
        return;
      }
      if (passed !== 'nothing') scheduleOnRN(onAdvance, now.session, passed === 'cycle', now.idx);
      const second = Math.floor(now.t);
      const elapsed = Math.floor(now.total);
      if (passed === 'nothing' && second === now.second && elapsed === now.elapsed) return;
      now.second = second;
      now.elapsed = elapsed;
      scheduleOnRN(onTick, now.session, second, elapsed);
    },
    [values, clock, total, onAdvance, onTick, onEnd],
  );
  useFrames(onFrame, FRAMES);

  const planned = useRef(false);
  const preview = () => {
    planned.current = true;
    const plan = toPlan(clean(build(0, 0)), 0);
    scheduleOnUI(() => {
      'worklet';
      clock.value = { ...STILL, running: true, plan, next: plan, from: values.fill.value };
      values.session.value = withTiming(0, TO_START);
    });
  };

  const start = (len: BreathLength) => {
    planned.current = true;
    const { cur: plan, next } = schedule.first(build, len, lead);
    const { session } = schedule;
    const target = schedule.targetMs() / 1000;
    total.value = 0;
    scheduleOnUI(() => {
      'worklet';
      clock.value = { ...STILL, session, running: true, preview: false, plan, next, from: values.fill.value, target };
      values.session.value = 0;
      values.stage.value = withTiming(1, TO_SESSION);
    });
    if (cues.sound) playSound('bell-soft', { volume: 0.5 });
    const phase = schedule.cur[0];
    schedule.enter(phase);
    setPractice((now) => ({ ...now, ...NOTHING_YET, status: 'running', phase, seq: now.seq + 1 }));
  };

  const run = (running: boolean) => {
    if (schedule.finished) return; // it ended while the finger came down
    scheduleOnUI(() => {
      'worklet';
      clock.value.running = running;
    });
    setPractice((now) => ({ ...now, status: running ? 'running' : 'paused' }));
  };

  /** Gives the summary, if there was a session to end. */
  const end = () => {
    scheduleOnUI(() => {
      'worklet';
      clock.value.running = false;
      values.fill.value = withTiming(0, TO_REST);
    });
    return finish(false, total.value * 1000);
  };

  const toIntro = () => {
    setPractice((now) => ({ ...now, status: 'intro', phase: undefined }));
    scheduleOnUI(() => {
      'worklet';
      values.stage.value = withTiming(0, TO_INTRO);
    });
    preview();
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: another rhythm alone starts the preview anew, and not during a session
  useEffect(() => {
    if (practice.status === 'intro') preview();
  }, [previewKey]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: it starts once, and not for someone who has left for the intro before
  useEffect(() => {
    if (autoStart && ready && !planned.current) start(autoStart);
  }, [ready]);

  const { phase, second } = practice;
  return {
    ...practice,
    values,
    summary,
    count: countOf(phase, second),
    start,
    pause: () => run(false),
    resume: () => run(true),
    end,
    toIntro,
  };
}

export type Breath = ReturnType<typeof useBreath>;

/** The lead-in counts down, a breath counts up. */
function countOf(phase: BreathStep | undefined, second: number) {
  if (!phase) return 1;
  return phase.kind === 'lead' ? Math.max(1, Math.ceil(phase.secs) - second) : countFor(phase.secs, second);
}
