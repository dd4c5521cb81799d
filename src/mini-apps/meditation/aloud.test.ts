/*
 * Plans each practice at each of its lengths and checks that a slow voice could finish every line
 * in its share of the step.
 */
import { BODY_SCAN } from './body-scan/script';
import { fill } from './guided/fill';
import { type GuidedStep, plan } from './guided/plan';
import { DEFAULT_NAMES, LOVING_KINDNESS } from './loving-kindness/script';
import { pmrScript } from './progressive-muscle/script';
import { OPTIONS, SELF_COMPASSION } from './self-compassion/script';

/** How many words a calm voice says in a second, and how long a line takes to appear. */
const VOICE = 2;
const FADE_SECS = 0.7;

/**
 * Length is counted in characters, not words; an empty list would throw.
 */
const longest = (phrases: readonly string[]) => phrases.reduce((a, b) => (b.length > a.length ? b : a));
const WORDS = { ...DEFAULT_NAMES, p1: longest(OPTIONS.p1), p2: longest(OPTIONS.p2), p3: longest(OPTIONS.p3) };

/**
 * A step's time is split evenly among its lines, however long each is, and waiting steps are left
 * out.
 */
const spoken = (script: readonly GuidedStep[], minutes: number) =>
  plan(script, minutes).steps.flatMap(({ lines, dur, wait }) =>
    wait ? [] : lines.map((line) => ({ line: fill(line, WORDS), secs: dur / lines.length })),
  );

test.each([
  { practice: 'body scan', lengths: [5, 10, 15], script: () => BODY_SCAN },
  { practice: 'muscle relaxation', lengths: [6, 10, 14], script: pmrScript },
  { practice: 'loving-kindness', lengths: [5, 10, 15], script: () => LOVING_KINDNESS },
  { practice: 'self-compassion', lengths: [5, 10], script: () => SELF_COMPASSION },
])('every line of the $practice can be read aloud without hurry', ({ lengths, script }) => {
  const lines = lengths.flatMap((minutes) => spoken(script(minutes), minutes));
  // Twelve words take 6 seconds, so their line needs at least 6.7.
  const hurried = lines.filter(({ line, secs }) => line.split(/\s+/).length / VOICE > secs - FADE_SECS);
  // Without this, a plan that gave no lines would pass the next check.
  expect(lines).not.toEqual([]);
  expect(hurried).toEqual([]);
});
