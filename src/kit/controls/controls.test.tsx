/*
 * Renders the kit's small controls without a phone and checks what they hand on: styles, spoken
 * labels and states, haptics and callbacks. Most tests mount an element with `show`, pick its
 * stops with `spoken`, and press one by calling `onClick` on its host view. Host views alone are
 * searched there, since the components around them can carry the same props and would be counted
 * again. Before each test the theme is set to dark and the recorded calls are cleared, so colours
 * and counts do not depend on the order of the tests.
 */
import type { ReactElement } from 'react';
import { StyleSheet, Switch, Text } from 'react-native';
import Svg from 'react-native-svg';
import { act, create, type ReactTestInstance } from 'react-test-renderer';
import { FontIcon } from '@/kit/controls/fontIcon';
import { haptics as phone } from '@/platform/haptics';
import { themes } from '../look/theme';
import { useSettings } from '../memory/settings';
import { Button, IconButton } from './Button';
import { Segmented } from './choices';
import { Icon } from './Icon';
import { LevelGrid } from './LevelGrid';
import { Group, type GroupPosition, Row, useGroupItem } from './rows';
import { valueAt } from './Slider';
import { T } from './T';

// Jest lifts this call above the imports, so the controls load the fake too, and `phone` is that
// same fake.
jest.mock('@/platform/haptics', () => ({
  haptics: { selection: jest.fn(async () => {}), impact: jest.fn(async () => {}), notification: jest.fn(async () => {}) },
}));

function show(element: ReactElement) {
  // Filled inside a callback, so its type still allows undefined; the throw below rules that out.
  // `act` has run the effects by the time the root is returned.
  let screen: { root: ReactTestInstance } | undefined;
  act(() => {
    screen = create(element);
  });
  if (!screen) throw new Error('Nothing was rendered');
  return screen.root;
}

/** The views that a screen reader stops at. */
const spoken = (root: ReactTestInstance) => root.findAll((node) => typeof node.type === 'string' && node.props.accessible === true);
/**
 * Merges nested style arrays, the later entry winning, as on the screen.
 */
const styleOf = (node: ReactTestInstance) => StyleSheet.flatten(node.props.style);

beforeAll(FontIcon.loadFont);
beforeEach(() => {
  // Forgets the calls but keeps the fakes' async functions.
  jest.clearAllMocks();
  useSettings.setState({ themeMode: 'dark' });
});

// The line height changes its factor at 24: 22 × 1.3 = 28.6 gives 29, while 24 × 1.15 = 27.6 gives
// 28. A size of 0 counts as none, so the body's 16 on 22 stays. The last two cases also pin the
// order of the colours: `color` before `faint` before `dim`.
test.each([
  [{ size: 12 }, { fontSize: 12, lineHeight: 16, color: themes.dark.text }],
  [
    { size: 22, dim: true },
    { fontSize: 22, lineHeight: 29, color: themes.dark.textDim },
  ],
  [
    { size: 24, dim: true, faint: true },
    { fontSize: 24, lineHeight: 28, color: themes.dark.textFaint },
  ],
  [
    { size: 0, faint: true, color: 'red' },
    { fontSize: 16, lineHeight: 22, color: 'red' },
  ],
])('text with %j', (props, style) => {
  expect(styleOf(show(<T {...props}>Hush</T>).findByType(Text))).toMatchObject(style);
});

test('an icon that we draw takes from a text style only its place', () => {
  const style = { marginLeft: 4, color: 'red', fontSize: 40 };
  const drawn = show(<Icon name="close" style={style} />).findByType(Svg);
  expect(styleOf(drawn)).toMatchObject({ marginLeft: 4 });
  expect(styleOf(drawn)).not.toHaveProperty('fontSize');
});

test.each([
  ['ready', {}, 1],
  ['disabled', { disabled: true }, 0],
  ['loading', { loading: true }, 0],
])('a %s button, pressed', (_, state, presses) => {
  const onPress = jest.fn();
  const [button] = spoken(show(<Button label="Let it go" onPress={onPress} {...state} />));
  // No touch comes before this click, just as when a screen reader presses.
  act(() => button.props.onClick({ nativeEvent: {} }));
  expect(onPress).toHaveBeenCalledTimes(presses);
  // A press that is refused must not be felt either.
  expect(phone.impact).toHaveBeenCalledTimes(presses);
  // A loading button is announced as disabled as well as busy.
  expect(button.props).toMatchObject({
    accessibilityLabel: 'Let it go',
    accessibilityState: { disabled: !presses, busy: 'loading' in state },
  });
});

test('a press hands no event to a function that would take it for something else', () => {
  // An event passed on by mistake would arrive as `_run` and count as true.
  const reset = jest.fn((_run?: boolean) => {});
  const [button] = spoken(show(<IconButton icon="restart" label="Restart" onPress={reset} />));
  act(() => button.props.onClick({ nativeEvent: {} }));
  // Without arguments this matches only a call that had none.
  expect(reset).toHaveBeenCalledWith();
});

// The smaller two are brought to at least 44: 36 + 2 × 4 is 44, and 35 lacks 4.5 on each side, so
// it gets 5. The glyph is half the button, with 17.5 going up to 18.
test.each([
  [36, 4, 18],
  [35, 5, 18],
  [52, 0, 26],
])('an icon button of %d reaches %d beyond its edges', (size, reach, glyph) => {
  const root = show(<IconButton icon="close" label="Close" size={size} />);
  expect(spoken(root)[0].props.hitSlop).toBe(reach);
  expect(root.findByType(Icon).props.size).toBe(glyph);
});

/**
 * Notes its place on every render, so a second render of an item would show up as an extra entry.
 */
const Item = ({ onPlace }: { onPlace(place?: GroupPosition): void }) => {
  onPlace(useGroupItem());
  return null;
};

// The false and the bare string take no index, and the items of the nested array are counted on
// from the first one.
test('a group tells each item where it stands, and counts only elements', () => {
  const seen: (GroupPosition | undefined)[] = [];
  const note = (place?: GroupPosition) => seen.push(place);
  const stray = 'words';
  show(
    <Group>
      <Item onPlace={note} />
      {false}
      {stray}
      {[<Item key="a" onPlace={note} />, <Item key="b" onPlace={note} />]}
    </Group>,
  );
  expect(seen).toEqual([
    { index: 0, first: true, last: false },
    { index: 1, first: false, last: false },
    { index: 2, first: false, last: true },
  ]);
});

// The label joins title, subtitle and value, but a value of 0 is left out, and an
// `accessibilityLabel` replaces it all. Only the check mark makes a row selected; elsewhere the
// state stays undefined rather than false.
test.each([
  { row: <Row title="Rain" subtitle="Far away" value="0:30" />, label: 'Rain, Far away, 0:30', selected: undefined },
  { row: <Row title="Played" value={0} />, label: 'Played', selected: undefined },
  { row: <Row title="Dark" trailing="check" onPress={() => {}} />, label: 'Dark', selected: true },
  { row: <Row title="Dark" trailing="chevron" onPress={() => {}} accessibilityLabel="Theme" />, label: 'Theme', selected: undefined },
])('a row is read as "$label"', ({ row, label, selected }) => {
  const [line] = spoken(show(row));
  expect(line.props.accessibilityLabel).toBe(label);
  expect(line.props.accessibilityState?.selected).toBe(selected);
});

// A screen reader takes an accessible view as one stop and may not enter it, so no stop may have
// the switch inside.
test('a switch in a row can be reached by itself', () => {
  const stops = spoken(show(<Row title="Sounds" trailing={<Switch accessibilityLabel="Sounds" value />} />));
  expect(stops.flatMap((stop) => stop.findAllByType(Switch))).toEqual([]);
});

test('a choice is reported as it was given, also when it was chosen already', () => {
  const onChange = jest.fn();
  const options = [
    { value: 5, label: '5 min' },
    { value: 10, label: '10 min' },
  ];
  const tabs = spoken(show(<Segmented options={options} value={10} onChange={onChange} />));
  // The clicks follow each other at once, and both must count.
  for (const tab of tabs) act(() => tab.props.onClick({ nativeEvent: {} }));
  expect(onChange.mock.calls).toEqual([[5], [10]]);
  // Still the second one: the click on 5 was reported, but the `value` prop has not changed.
  expect(tabs.map((tab) => tab.props.accessibilityState.selected)).toEqual([false, true]);
});

// The shares differ only if the font scale in the tests is above 1.4: "Underwater" needs 80 times
// the scale plus 8, which has to exceed an equal share of 120.
test('enlarged letters take the room that shorter options leave', () => {
  const options = ['Underwater', 'Rain', 'Off'].map((label) => ({ value: label, label }));
  const root = show(<Segmented options={options} value="Rain" onChange={() => {}} />);
  // The search goes from the outside in, so the first host view with `onLayout` is the track.
  const track = root.findAll((node) => typeof node.type === 'string' && node.props.onLayout)[0];
  // Until this call the width is 0 and each option has a flex of 1. Of the 368, the padding takes
  // 4 on either side, which leaves the 360 below.
  act(() => track.props.onLayout({ nativeEvent: { layout: { width: 368 } } }));
  const [long, short, shortest] = spoken(root).map((tab) => styleOf(tab).flex as number);
  expect(long).toBeGreaterThan(short);
  expect(short).toBeGreaterThan(shortest);
  expect(long + short + shortest).toBeCloseTo(360);
});

// `completed` and `unlocked` count from 0, the labels from 1. Index 1 is the last one open, so the
// fourth level is read as completed and yet does nothing when pressed.
test('levels say what they are, and locked ones do nothing', () => {
  const onSelect = jest.fn();
  const cells = spoken(show(<LevelGrid count={4} completed={[0, 3]} unlocked={1} onSelect={onSelect} />));
  expect(cells.map((cell) => cell.props.accessibilityLabel)).toEqual([
    'Level 1, completed',
    'Level 2',
    'Level 3, locked',
    'Level 4, completed',
  ]);
  for (const cell of cells) act(() => cell.props.onClick({ nativeEvent: {} }));
  expect(onSelect.mock.calls).toEqual([[0], [1]]);
});

// Steps count from zero, so an end of the range that is no multiple is not reached: 0.05 with
// steps of 0.1 becomes 0.1, and 1 with steps of 0.3 becomes 0.9. In the second case 15 + 0.4 × 12
// = 19.8 snaps to 20; the last has no step and stays exact.
test.each([
  [0.5, { min: 0.05, max: 1, step: 0.05 }, 0.55],
  [0.4, { min: 15, max: 27, step: 1 }, 20],
  [0.4, { min: 4.5, max: 6.5, step: 0.5 }, 5.5],
  [0, { min: 0.05, max: 1, step: 0.1 }, 0.1],
  [1, { min: 0, max: 1, step: 0.3 }, 0.9],
  [0.123, { min: 0, max: 2, step: 0 }, 0.246],
])('a slider at %d of %j stands at %d', (share, range, value) => {
  // Multiplying by a step leaves rounding errors, such as 3 × 0.3 falling just short of 0.9, so
  // equality would be too strict.
  expect(valueAt(share, range)).toBeCloseTo(value, 10);
});
