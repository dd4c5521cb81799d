import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const IMPORTS = `
import { memo, useCallback, useMemo, useRef, useState } from 'react';
import { PixelRatio, Platform } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { Easing, interpolate, useDerivedValue, useFrameCallback, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Skia, vec } from '@shopify/react-native-skia';
import * as kit from './kit';
import { double, plain, tools, useLoop } from './kit';
`;

const KIT = `
export const plain = (x) => x;
export const double = (x) => { 'worklet'; return 2 * x; };
export const tools = { wave: (x) => x, ring: double };
export function useLoop({ onFrame }) { useInner(onFrame); }
function useInner(step) { useFrameCallback(() => step(1)); }
`;

/** The body of a component, and what is wrong with it on a phone. */
const CASES: [string, string?][] = [
  // What works
  ['useDerivedValue(() => double(kit.double(tools.ring(1))) + interpolate(1, [0, 1], [0, 1]) + vec(1, 2).x)'],
  ["useDerivedValue(() => (Platform.OS === 'web' ? Skia.Color('red') : Easing.inOut(Easing.quad)(performance.now())))"],
  ['const [n, setN] = useState(0); useDerivedValue(() => scheduleOnRN(setN, [1, 2].map((x) => x + n)[0]))'],
  ['const own = () => 1; Gesture.Tap().runOnJS(true).onEnd(() => own())'],
  ['const rows = []; [1, 2].forEach((x) => rows.push(x)); useDerivedValue(() => rows.length)'],
  ["useLoop({ onFrame: (dt) => { 'worklet'; } })"],
  // Functions of the script thread
  ['useDerivedValue(() => plain(1))', 'calls plain, which is not a worklet'],
  ['useDerivedValue(() => kit.plain(1))', 'calls kit.plain, which is not a worklet'],
  ['useDerivedValue(() => tools.wave(1))', 'calls tools.wave, which is not a worklet'],
  ['useDerivedValue(() => PixelRatio.get())', 'calls PixelRatio.get, which is not a worklet'],
  ['const [n, setN] = useState(0); useDerivedValue(() => setN(n))', 'calls setN, which is not a worklet'],
  ['const own = useCallback(() => 1, []); Gesture.Pan().minDistance(0).onUpdate(() => own())', 'calls own, which is not a worklet'],
  ['const { go } = useMemo(() => ({ go: () => 1 }), []); useDerivedValue(() => go())', 'calls go, which is not a worklet'],
  ['const own = (x) => x; useDerivedValue(() => [1].map(own))', 'calls own, which is not a worklet'],
  ['const told = useSharedValue(1); told.value = withTiming(0, {}, plain)', 'withTiming needs a worklet here'],
  ['useLoop({ onFrame: (dt) => {} })', 'useLoop calls onFrame on the UI thread: it has to be a worklet'],
  ['useDerivedValue(() => scheduleOnRN(() => 1))', 'scheduleOnRN needs a function from outside the worklet'],
  // Values that are copied
  ['const seen = useRef(0); useDerivedValue(() => seen.current)', 'seen is a ref: the worklet keeps its first value'],
  ['const at = new Date(); useDerivedValue(() => at.getTime())', 'at is an instance of a class and cannot be sent'],
  ['let n = 0; useDerivedValue(() => n); return () => n++', 'n changes after the worklet has taken its copy'],
  ['const row = [1]; useDerivedValue(() => row.length); return () => row.push(2)', 'row is changed elsewhere: the worklet keeps a copy'],
  ['const at = { x: 0 }; useDerivedValue(() => { at.x = 1; }); return at', 'changes a copy of at: others do not see it'],
  ['const row = useSharedValue([1]); return () => row.value.push(2)', 'changes a copy: use row.modify with a worklet'],
  ['const n = useSharedValue(0); return () => { n.value = 1; return n.value; }', 'n.value still has its old value here'],
  // The worklet itself
  [
    "const one = () => { 'worklet'; return two(); }; const two = () => { 'worklet'; return 2; }; return one",
    'two stands further down, and a worklet takes its copy at once: move it up',
  ],
  ['useDerivedValue(() => window.innerWidth)', 'window does not exist on the UI thread'],
  [
    "return (ease = Easing.linear) => { 'worklet'; return ease; }",
    'Easing is not known yet where parameters get their defaults: use it in the body of the worklet',
  ],
];

test('what fails on a phone is found, and nothing else', () => {
  const folder = mkdtempSync(join(tmpdir(), 'worklets-'));
  writeFileSync(join(folder, 'kit.ts'), `import { useFrameCallback } from 'react-native-reanimated';${KIT}`);
  CASES.forEach(([code], i) => {
    writeFileSync(join(folder, `${i}.tsx`), `${IMPORTS}export function Case() { ${code}; }`);
  });
  const { stderr } = spawnSync(process.execPath, ['scripts/worklets.mjs', folder], { encoding: 'utf8' });
  rmSync(folder, { recursive: true });

  const found = stderr.split('\n').map((line) => /(\d+)\.tsx:\d+:\d+ (.*)/.exec(line));
  const faults = CASES.map(([code], i) => [code, ...new Set(found.filter((fault) => fault?.[1] === String(i)).map((fault) => fault?.[2]))]);
  expect(faults).toEqual(CASES);
});
