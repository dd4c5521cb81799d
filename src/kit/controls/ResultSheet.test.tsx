/*
 * Checks when a result sheet celebrates and what it claims about saving, and pins down the numbers
 * behind the confetti. showResult renders a winning sheet in a mini-app of the given category,
 * counts what was drawn and unmounts it; the tests compare this with the mocked sound and the
 * watched haptics. Settings and storage outlive a single test, so changes to them have to be
 * undone.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet } from 'react-native';
import { act, create, type ReactTestInstance, type ReactTestRenderer } from 'react-test-renderer';
import type { CatalogEntry, CategoryId } from '@/catalog/types';
import { storage } from '@/platform/storage';
import { MiniAppContext } from '../frame/area';
import { themes } from '../look/theme';
import { jsonStorage } from '../memory/jsonStorage';
import { useSettings } from '../memory/settings';
import { playSound } from '../sound/sound';
import { haptics } from '../touch/haptics';
import { confetti } from './Celebration';
import { ResultSheet } from './ResultSheet';

jest.mock('../sound/sound', () => ({ playSound: jest.fn() }));
// The mock passes its children straight on, so the content is there at once, without any sliding.
jest.mock('./Sheet', () => ({ Sheet: ({ children }: PropsWithChildren) => children }));

const success = jest.spyOn(haptics, 'success');

beforeEach(() => {
  jest.clearAllMocks();
  useSettings.setState({ reduceMotion: false });
});

function showResult(category?: CategoryId) {
  let screen: { root: ReactTestInstance; unmount(): void } | undefined;
  const entry = category && ({ category } as CatalogEntry);
  act(() => {
    screen = create(
      <MiniAppContext value={entry}>
        <ResultSheet visible celebrate title="Done" stats={[{ label: 'Mistakes', value: 0 }]} onClose={() => {}} />
      </MiniAppContext>,
    );
  });
  if (!screen) throw new Error('Nothing was rendered');
  const { root } = screen;
  // Only host nodes count, whose type is a string. The components around them can carry the same
  // style, and a flake would then be counted more than once. Width 7 is SIZE in Celebration.tsx.
  const pieces = root.findAll((node) => typeof node.type === 'string' && StyleSheet.flatten(node.props.style)?.width === 7).length;
  const row = root.findAll((node) => typeof node.type === 'string' && node.props.accessibilityLabel === 'Mistakes 0').length;
  act(() => screen?.unmount());
  return { pieces, row };
}

test.each<[CategoryId | undefined, boolean]>([
  [undefined, true],
  ['puzzle', true],
  ['breathe', false],
  ['meditate', false],
  ['sleep', false],
  ['mind', false],
])('a win in %s celebrates: %s', (category, celebrates) => {
  expect(showResult(category)).toEqual({ pieces: celebrates ? 36 : 0, row: 1 });
  expect(jest.mocked(playSound).mock.calls).toEqual(celebrates ? [['win', { volume: 0.7 }]] : []);
  expect(success).toHaveBeenCalledTimes(celebrates ? 1 : 0);
});

test('with reduced motion a win is heard and felt, but nothing flies', () => {
  useSettings.setState({ reduceMotion: true });
  expect(showResult().pieces).toBe(0);
  expect(playSound).toHaveBeenCalledTimes(1);
  expect(success).toHaveBeenCalledTimes(1);
});

test('what is not stored is not called saved, until it is', async () => {
  jest.useFakeTimers();
  // Writes fail from here on, so the sheet must change its title once the storage has tried.
  const setItem = jest.spyOn(storage, 'setItem').mockRejectedValue(new Error('The disk is full.'));
  jsonStorage.write('ombri.letter', 'Dear Ada');
  let screen: ReactTestRenderer | undefined;
  act(() => {
    screen = create(<ResultSheet saved visible title="Letter saved" onClose={() => {}} />);
  });
  const title = () => screen?.root.findByProps({ variant: 'display' }).props.children;
  expect(title()).toBe('Letter saved');
  await act(() => jest.advanceTimersByTimeAsync(300));
  expect(title()).toBe('Not saved yet');
  setItem.mockRestore();
  // The test does not write the letter again: the storage has to retry by itself within these ten
  // seconds.
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(title()).toBe('Letter saved');
  act(() => screen?.unmount());
  jest.useRealTimers();
});

test('the pieces fly out in a ring', () => {
  const [first, second] = confetti(36, themes.dark);
  expect(first).toEqual({ angle: 0, distance: 90, color: themes.dark.accent, spin: -180, round: true });
  // For index 1 of 36 the angle is 2π / 36 + 0.2, the distance 90 + 53 and the spin 180 + 37,
  // positive because 1 is odd.
  expect(second).toEqual({ angle: Math.PI / 18 + 0.2, distance: 143, color: themes.dark.butter, spin: 217, round: false });
});
