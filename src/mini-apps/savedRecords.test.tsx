import type { ComponentType } from 'react';
import { act, create } from 'react-test-renderer';
import { BROWSE } from '@/catalog';
import { MiniAppContext } from '@/kit';
import * as savedState from '@/kit/memory/savedState';
import { storage } from '@/platform/storage';

jest.mock('expo-router', () => ({ router: {}, useNavigation: () => ({ addListener: () => () => {} }), useIsFocused: () => true }));
jest.mock('react-native-safe-area-context', () => ({
  ...jest.requireActual('react-native-safe-area-context'),
  useSafeAreaInsets: () => ({ top: 0, right: 0, bottom: 0, left: 0 }),
}));
jest.mock('react-native-reanimated', () => ({ ...require('react-native-reanimated/mock'), useFrameCallback: () => ({ setActive() {} }) }));
jest.setTimeout(120_000); // all mini-apps are loaded

type Fields = Record<string, unknown>;
type Saved = { first: Fields; items?: object };

/** What the mini-apps that are no games save, as far as their screens come without a canvas. */
async function records() {
  const found = new Map<string, Saved>();
  const real = savedState.usePersistentState;
  jest.spyOn(savedState, 'usePersistentState').mockImplementation(((key: string, first: Fields, items?: object) => {
    found.set(key, { first, items });
    return real(key, first, items as never);
  }) as never);
  for (const app of BROWSE.filter(({ category }) => ['breathe', 'meditate', 'sleep', 'mind'].includes(category))) {
    const { default: Screen } = (await app.load()) as { default: ComponentType };
    try {
      await act(async () => {
        create(
          <MiniAppContext value={app}>
            <Screen />
          </MiniAppContext>,
        );
      });
    } catch {} // there is no canvas, but by then it has asked for what is saved
  }
  return found;
}

const NONSENSE = [null, 'nonsense', -1, 1e9, true, {}, [], [null, 'nonsense', -1, 1e9, {}], { a: null, b: 'nonsense', c: -1 }];

/** What may hold any words, and what may be any amount. Whatever is named by such words, and isn't there, is passed over. */
const WORDS =
  /:draft|:names|\.(day|days|lastDay|night|lastNight|custom|mantra|set|sankalpa|task|draft|phrases|own|found|done|last|checked|favs|learned)$/;
const AMOUNTS =
  /\.(at|secs|sessions|items|saves|notes|total\w*|rounds|bestRounds|beads|breaths|breaks|count|released|visits|best|wishes|fed|eaten|logs|pokes|minutes|streak|nights|seed|idx|uses|solved|letGo|ms|today|endAt|skipped)$/;
/** Where nothing at all can be chosen, and what its screen mends by itself. */
const NULL = /\.(bed|start|mid|end|prompt)$/;
const MENDED = /:draft\.run$|focus-timer\.cfg$|self-care-wheel\.slots$|stress-check\.answers$/;

const isEmpty = (value: unknown) => typeof value === 'object' && value !== null && Object.keys(value).length === 0;
const isMeant = (field: string, value: unknown): boolean => {
  if (value === null ? NULL.test(field) : MENDED.test(field)) return true;
  if (typeof value === 'string') return WORDS.test(field);
  if (typeof value === 'number') return AMOUNTS.test(field) && (value >= 0 || /\.(idx|endAt)$/.test(field));
  if (typeof value === 'object' && value !== null) return Object.values(value).every((item) => isMeant(field, item));
  return typeof value === 'boolean';
};

test('no saved record lets nonsense through to its screen', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  const all = await records();
  expect(all.size).toBeGreaterThan(50);

  const wrong = new Set<string>();
  let tests = 0;
  for (const [key, { first, items }] of all)
    for (const field of Object.keys(typeof first === 'object' ? (first ?? {}) : {}))
      for (const nonsense of NONSENSE) {
        const test = `test-${++tests}`;
        await storage.setItem(`ombri.save.${test}`, JSON.stringify({ ...first, [field]: nonsense }));
        const { [field]: value } = (await savedState.readSavedState(test, first, items)) as Fields;
        const fine = JSON.stringify(value) === JSON.stringify(first[field]) || isEmpty(value) || isMeant(`${key}.${field}`, value);
        if (!fine) wrong.add(`${key}.${field}: ${JSON.stringify(value)}`);
      }
  expect([...wrong]).toEqual([]);
});
