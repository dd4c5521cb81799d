/*
 * Renders the frame of a mini-app without a device and checks its header, its colours, the fit of
 * its title and the measuring of the play area. Most tests go through `play`, which puts a made-up
 * catalog entry around the frame, and then read the props of what was drawn. The test renderer
 * does no layout, so sizes are fed in by calling `onLayout` by hand. The settings and stats are
 * the app's real stores, shared by all the tests here.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { router, useIsFocused } from 'expo-router';
import { type ReactElement, useEffect } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import { act, create, type ReactTestInstance } from 'react-test-renderer';
import type { CatalogEntry } from '@/catalog/types';
import { FontIcon } from '@/kit/controls/fontIcon';
import { SystemBars } from '@/platform/SystemBars';
import { IconButton } from '../controls/Button';
import { T } from '../controls/T';
import { useSettings } from '../memory/settings';
import { useStats } from '../memory/stats';
import { contrast, mix, parseColor, WHITE } from '../numbers/colour';
import { AreaProvider, MiniAppContext, type PlayArea, useArea } from './area';
import { Shell, type ShellProps, shadeOf } from './Shell';

// Every screen counts as focused and has no way back, unless a test says otherwise.
jest.mock('expo-router', () => ({
  useIsFocused: jest.fn(() => true),
  router: { canGoBack: jest.fn(() => false), back: jest.fn(), replace: jest.fn() },
}));
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);

const BOATS = { id: 'paper-boats', title: 'Paper Boats', colors: ['#8EC5FF', '#2A2F52'], category: 'fidget' } as unknown as CatalogEntry;
const nothing = () => {};

/**
 * Rendering inside `act` lets effects and state changes finish before a test looks at the tree.
 */
function show(element: ReactElement) {
  let screen: { root: ReactTestInstance; update(element: ReactElement): void } | undefined;
  act(() => {
    screen = create(element);
  });
  if (!screen) throw new Error('Nothing was rendered');
  return screen;
}

const play = (frame: ReactElement) => show(<MiniAppContext value={BOATS}>{frame}</MiniAppContext>).root;
/**
 * Only host elements have a string as their type. Without this filter a label would be found again
 * on each component that passes it down.
 */
const views = (root: ReactTestInstance) => root.findAll((node) => typeof node.type === 'string');
const labels = (root: ReactTestInstance) => views(root).flatMap((view) => view.props.accessibilityLabel ?? []);

beforeAll(FontIcon.loadFont);
// The theme is fixed because the expected ink depends on it, and the clock is faked so that the
// half second of the last test passes at once.
beforeEach(() => {
  jest.useFakeTimers();
  useSettings.setState({ themeMode: 'dark' });
});
afterEach(() => jest.useRealTimers());

test('the header has its buttons in order, and the heart follows', () => {
  const actions = [{ icon: 'undo', label: 'Undo', onPress: nothing }];
  // The heart needs the mini-app around the frame: the second, bare frame has Close alone. The
  // stat is 0 to show that a zero is still read out.
  const root = play(<Shell help="Tap" settings={<View />} onRestart={nothing} actions={actions} stats={[{ label: 'boats', value: 0 }]} />);
  expect(labels(root)).toEqual(['Close', 'Add to favourites', 'Undo', 'Restart', 'How to play', 'Settings', 'boats 0']);
  act(() => useStats.getState().toggleFavorite('paper-boats'));
  expect(labels(root)).toContain('Remove from favourites');
  expect(labels(show(<Shell stats={[]} />).root)).toEqual(['Close']);
});

test('Close leads home when there is no way back', () => {
  play(<Shell />)
    .findAllByType(IconButton)[0]
    .props.onPress();
  expect(router.replace).toHaveBeenCalledWith('/');
});

const INK = '#F6F3EC';
const LIGHT_FILL = 'rgba(255,255,255,0.11)';
const DARK_FILL = 'rgba(0,0,0,0.055)';
const FILL_ON_ART = 'rgba(18,22,32,0.34)';

// `bar` is the tone of the ink, not of what lies behind it. An underlay overrides the given tone,
// and a background sets the ink by its own lightness. "sand" cannot be parsed, so the theme's ink
// stays, but the buttons still get a fill.
test.each<[string, ShellProps, { bar: string; color: string; bg?: string }]>([
  ['nothing', {}, { bar: 'light', color: INK, bg: undefined }],
  ['a tone', { tone: 'dark' }, { bar: 'dark', color: '#1B1D19', bg: undefined }],
  ['an engine game', { tone: 'dark', underlay: <View /> }, { bar: 'light', color: INK, bg: FILL_ON_ART }],
  ['a night', { background: ['#0E1020', '#3B4170'], help: 'Tap' }, { bar: 'light', color: '#f0f0f2', bg: LIGHT_FILL }],
  ['a pale sky', { background: '#FFFFFF' }, { bar: 'dark', color: '#242424', bg: DARK_FILL }],
  ['a colour that is none', { background: 'sand' }, { bar: 'light', color: INK, bg: LIGHT_FILL }],
])('the ink over %s', (_, props, { bar, color, bg }) => {
  const root = play(<Shell {...props} />);
  expect(root.findByType(SystemBars).props.ink).toBe(bar);
  expect(root.findAllByType(IconButton)[0].props).toMatchObject({ color, bg });
});

test('the title of a game can be read, whatever is painted behind it', () => {
  const { colors, locations, style } = play(<Shell underlay={<View />} />).findByType(LinearGradient).props;
  const ink = parseColor(INK) ?? WHITE;
  // The first two colours are equal, so the shade keeps its full depth down to the second
  // location. That is a fraction of the height: 0.5 of 80 would give 40 points.
  const foot = locations[1] * StyleSheet.flatten(style).height;
  expect(foot).toBeGreaterThanOrEqual(36);
  expect(colors[0]).toBe(colors[1]);
  for (const accent of [undefined, '#F7F0E2', '#5D6B7E', '#FF3D00', '#FFFFFF']) {
    const [r, g, b, deep] = (shadeOf(accent)[0].match(/[\d.]+/g) ?? []).map(Number);
    // White is the worst picture to have behind light ink. The shade is laid over it with its own
    // alpha, `deep`, and the result must still stand out from the ink.
    expect(contrast(ink, mix(WHITE, [r, g, b], deep))).toBeGreaterThan(3);
  }
});

/** The title's look once it has been laid out so wide. */
function titleOf(frame: ReactElement, width: number) {
  const root = play(frame);
  // A function, since the title has to be looked up again after the layout has changed it.
  const title = () => root.findAllByType(T).filter((text) => text.props.children === 'Paper Boats')[0];
  act(() => title().props.onLayout({ nativeEvent: { layout: { width } } }));
  return { color: title().props.color, ...StyleSheet.flatten(title().props.style) };
}

/**
 * The title's room is what is left when both sides keep as much as the fuller one: 2 × (12 + 2 ×
 * 44 + 8) = 216. Help, restart and two actions make four buttons, and 2 × (12 + 4 × 44 + 8) = 392.
 */
const { width: screenWidth } = Dimensions.get('window');
const undo = { icon: 'undo', label: 'Undo', onPress: nothing };

// Beside it stand 12 points, two or three buttons of 44 and 8 more, on both sides. The text size is 2 here: titles may shrink to 0.41.
test.each([
  { room: screenWidth - 216, width: 0.9, frame: <Shell />, drawn: { color: INK, transform: [{ scale: 1 }] } },
  { room: screenWidth - 216, width: 1.1, frame: <Shell />, drawn: { color: INK, transform: [{ scale: expect.closeTo(1 / 1.1) }] } },
  { room: screenWidth - 216, width: 2.5, frame: <Shell />, drawn: { color: 'transparent' } },
  {
    room: screenWidth - 392,
    width: 1,
    frame: <Shell help="Tap" onRestart={nothing} actions={[undo, { ...undo, label: 'Redo' }]} />,
    drawn: { color: INK },
  },
])('a title $width times as wide as its room of $room', ({ frame, room, width, drawn }) => {
  // At 1.1 times the room the title shrinks to 1 / 1.1, about 0.91. At 2.5 times it would need
  // 0.4, just under the limit of 0.41, so it turns transparent instead.
  expect(titleOf(frame, width * room)).toMatchObject(drawn);
});

test('only the frame in view decides on the signs around it', () => {
  // Holds for a single call, so later tests are in focus again.
  jest.mocked(useIsFocused).mockReturnValueOnce(false);
  expect(play(<Shell />).findAllByType(SystemBars)).toEqual([]);
});

let seen: PlayArea;
let mounts: number;

/**
 * Keeps the last area it was given and counts how often it was mounted. Drawing it again does not
 * run the effect, so a higher count means that its state was lost.
 */
function Pond() {
  seen = useArea();
  useEffect(() => {
    mounts++;
  }, []);
  return null;
}

describe('the play area', () => {
  beforeEach(() => {
    mounts = 0;
  });

  const visible = (root: ReactTestInstance) => StyleSheet.flatten(views(root)[0].props.style).opacity === 1;
  const layOut = (root: ReactTestInstance, width: number, height: number) =>
    act(() => {
      // Every view that listens is told the same size, one after the other.
      for (const view of views(root)) view.props.onLayout?.({ nativeEvent: { layout: { x: 0, y: 0, width, height } } });
    });

  test('is measured unseen, and then the mini-app starts afresh', () => {
    const { root } = show(
      <AreaProvider>
        <Shell>
          <Pond />
        </Shell>
      </AreaProvider>,
    );
    // The first layout only makes the screen visible; the mini-app is mounted by the second, when
    // it can start with a real size.
    expect([mounts, visible(root)]).toEqual([0, false]);
    layOut(root, 360, 500);
    expect([mounts, visible(root)]).toEqual([0, true]);
    layOut(root, 360, 500);
    expect([mounts, seen]).toEqual([1, { width: 360, height: 500 }]);

    // A change of 0.4 is ignored and one of 0.6 is taken, so rounding does not redraw the game.
    layOut(root, 360, 500.4);
    expect(seen.height).toBe(500);
    layOut(root, 360, 500.6);
    expect(seen.height).toBe(500.6);

    // A keyboard may leave no room at all: what the user wrote must still be there after it.
    layOut(root, 360, 0);
    layOut(root, 360, 500);
    expect([mounts, visible(root)]).toEqual([1, true]);
  });

  test('of a screen without a frame is its own size, after half a second', () => {
    const { root } = show(
      <AreaProvider>
        <Pond />
      </AreaProvider>,
    );
    layOut(root, 360, 640);
    act(() => jest.advanceTimersByTime(499));
    expect(visible(root)).toBe(false);
    act(() => jest.advanceTimersByTime(1));
    // Two mounts: one while unseen, and a fresh one when the wait is over and the size is known.
    expect([visible(root), seen, mounts]).toEqual([true, { width: 360, height: 640 }, 2]);
  });
});
