import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { useMixer, useSettings } from '@/kit';
import { FontIcon } from '@/kit/controls/fontIcon';
import { GROUP_OF, SOUND } from '@/kit/sound/mix';
import { haptics as phone } from '@/platform/haptics';
import { toggleSound } from './mixing';
import { SoundTile } from './SoundTile';

jest.mock('@/platform/haptics', () => ({
  haptics: { selection: jest.fn(async () => {}), impact: jest.fn(async () => {}), notification: jest.fn(async () => {}) },
}));

beforeAll(FontIcon.loadFont);

test('a sound that finds no room is refused with a warning that can be felt', () => {
  useSettings.setState({ hapticStrength: 'full' });
  useMixer.setState({ layers: { rain: 1, fire: 1, ocean: 1, wind: 1, om: 1, fan: 1 } });
  let tile: ReactTestRenderer | undefined;
  act(() => {
    tile = create(
      <SoundTile sound={SOUND.clock} group={GROUP_OF.clock} width={150} onToggle={() => toggleSound('clock')} onVolume={() => {}} />,
    );
  });
  act(() => tile?.root.findAllByProps({ accessibilityRole: 'switch' })[0].props.onPress());
  expect(phone.impact).not.toHaveBeenCalled();
  expect(phone.notification).toHaveBeenCalledWith('warning');
});
