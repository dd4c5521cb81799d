const Screen = ({ run }: { run(): void }) => {
  run();
  return null;
};

/** Runs a hook in a screen of its own, for tests. */
export function renderHook<Result, Props = undefined>(hook: (props: Props) => Result, firstProps?: Props) {
  // Required here, so that a test that starts the app anew gets the new React.
  const { createElement } = require('react') as typeof import('react');
  const { act, create } = require('react-test-renderer');
  const element = (props: Props) =>
    createElement(Screen, {
      run: () => {
        screen.result = hook(props);
        screen.renders++;
      },
    });
  const screen = {
    result: undefined as Result,
    renders: 0,
    act: act as typeof import('react').act,
    rerender: (props: Props) => act(() => renderer.update(element(props))),
    unmount: () => act(() => renderer.unmount()),
  };
  let renderer: { update(element: object): void; unmount(): void };
  act(() => {
    renderer = create(element(firstProps as Props));
  });
  return screen as Omit<typeof screen, 'result'> & { result: Result };
}
