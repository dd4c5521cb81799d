import { act, create, type ReactTestInstance } from 'react-test-renderer';
import { Chip, clearPersistentCache, Slider, Tap } from '@/kit';
import { FontIcon } from '@/kit/controls/fontIcon';
import { clean } from '../breath/plan';
import type { BreathAppProps } from '../host/BreathApp';
import CustomBreath from '.';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use an outside variable only if
 * the name starts with `mock`.
 */
let mockProps: BreathAppProps;
jest.mock('../host/BreathApp', () => ({
  BreathApp: (props: BreathAppProps) => {
    mockProps = props;
    return props.extra;
  },
}));

async function open() {
  // Stored values outlive a screen, so without this the presets of one test would show up in the
  // next.
  clearPersistentCache();
  let screen: { root: ReactTestInstance } | undefined;
  await act(async () => {
    screen = create(<CustomBreath />);
  });
  const { root } = screen as { root: ReactTestInstance };
  // The sliders stand in the order in, hold, out, rest, so 1 is the hold. It is a function because
  // each render brings new props.
  const hold = () => root.findAllByType(Slider)[1].props;
  return {
    root,
    hold,
    texts: () => JSON.stringify(root.findAll((node) => typeof node.props.children === 'string').map((node) => node.props.children)),
    choose: (label: string) =>
      act(() =>
        root
          .findAllByType(Chip)
          .find((chip) => chip.props.label === label)
          ?.props.onPress(),
      ),
    save: () => root.findAllByType(Tap).find(({ props }) => ['Save current', 'Saved'].includes(props.accessibilityLabel))?.props,
    presets: () => root.findAllByType(Tap).filter(({ props }) => /^Preset/.test(props.accessibilityLabel)),
  };
}

beforeAll(FontIcon.loadFont);

test('a slider shows where the finger is, and changes the pattern when it leaves', async () => {
  const { texts, hold } = await open();
  expect(texts()).toContain('Your pattern · 12 s per breath');
  // While the finger moves, the sum drops from 12 to 10, but the heading and the slider's own
  // value stay at the stored 2.
  act(() => hold().onChange(0));
  expect(texts()).toContain('Your pattern · 10 s per breath');
  expect([mockProps.heading, hold().value]).toEqual(['Custom · 4-2-6-0', 2]);
  act(() => hold().onEnd(0));
  expect(mockProps.heading).toBe('Custom · 4-0-6-0');
  // The build still holds all four lengths. `clean` leaves out the hold and the rest, which are 0.
  expect(clean(mockProps.build(0, 0)).map(({ kind }) => kind)).toEqual(['in', 'out']);
});

test('six patterns can be kept, each once, and a long press lets one go', async () => {
  const { choose, hold, save, presets } = await open();
  const keep = () => act(() => save()?.onPress());
  for (const starter of ['Box', '4-7-8', 'Coherent', 'Calm', 'Triangle']) {
    choose(starter);
    keep();
    expect(save()).toMatchObject({ accessibilityLabel: 'Saved', disabled: true });
  }
  // The five starters are kept, so 4-1-4-0, made from Triangle, is the sixth and fills the list.
  // 4-2-4-0 is new, yet it can't be saved.
  act(() => hold().onEnd(1));
  keep();
  act(() => hold().onEnd(2));
  expect(save()).toMatchObject({ accessibilityLabel: 'Save current', disabled: true });
  expect(presets()[2].props.accessibilityLabel).toBe('Preset 5.5, 0, 5.5, 0. Long press to delete.');
  act(() => presets()[2].props.onPress());
  expect(mockProps.heading).toBe('Custom · 5.5-0-5.5-0');
  // Its removal frees a place, and the pattern in use is no longer among the presets, so it can be
  // saved again.
  act(() => presets()[2].props.onLongPress());
  expect(presets()).toHaveLength(5);
  expect(save()).toMatchObject({ accessibilityLabel: 'Save current', disabled: false });
});
