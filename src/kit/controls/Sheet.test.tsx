/*
 * Checks that sheets take turns and that a closing one keeps its content. Both tests render,
 * update the props and compare the texts in the tree after each step. The mocked worklets drop
 * what is scheduled back to the JS thread, so a sheet can be watched while it is still closing.
 */
import 'react-native-gesture-handler/jestSetup';
import { Text } from 'react-native';
import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { Sheet } from './Sheet';

jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('react-native-worklets', () => ({ ...jest.requireActual('react-native-worklets/lib/module/mock'), scheduleOnRN: () => {} })); // it never arrives below

jest.useFakeTimers();

test('a sheet that opens over another lets it close first, and one inside it stands on it', () => {
  const onClose = jest.fn();
  const sheet = (words: string, visible: boolean, inner?: string) => (
    <Sheet visible={visible} onClose={onClose}>
      <Text>{words}</Text>
      {inner && (
        <Sheet visible onClose={() => {}}>
          <Text>{inner}</Text>
        </Sheet>
      )}
    </Sheet>
  );
  let screen: ReactTestRenderer | undefined;
  const said = () => screen?.root.findAllByType(Text).map((text) => text.props.children);
  // The second sheet keeps its place in the fragment whether or not the first is there, so React
  // updates the same instance and its state is not lost.
  const show = (history: boolean, result: boolean) => (
    <>
      {history && sheet('History', true, 'A day')}
      {sheet('Well sat', result)}
    </>
  );
  act(() => {
    screen = create(show(true, false));
  });
  expect(said()).toEqual(['History', 'A day']);
  act(() => screen?.update(show(true, true)));
  expect(said()).toEqual(['History', 'A day']);
  // Both outer sheets share onClose, so this one call is the first sheet being told to close for
  // the second.
  expect(onClose).toHaveBeenCalledTimes(1);
  act(() => screen?.update(show(false, true)));
  expect(said()).toEqual(['Well sat']);
  act(() => screen?.unmount());
});

test('a sheet keeps its words while it slides out', () => {
  let screen: ReactTestRenderer | undefined;
  const show = (visible: boolean, title: string, words: string) => (
    <Sheet visible={visible} title={title} onClose={() => {}}>
      <Text>{words}</Text>
    </Sheet>
  );
  const said = () => screen?.root.findAllByType(Text).map((text) => text.props.children);
  act(() => {
    screen = create(show(true, 'Well breathed', '5 minutes'));
  });
  expect(said()).toEqual(['Well breathed', '5 minutes']);
  // The caller's values are reset in the same update that hides the sheet, yet the old words must
  // stay.
  act(() => screen?.update(show(false, '', '0 minutes')));
  expect(said()).toEqual(['Well breathed', '5 minutes']);
  act(() => screen?.unmount());
});
