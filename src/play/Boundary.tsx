import { Component, type ComponentType, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, layout, space, T, useTheme } from '@/kit';
import { beginWithout, SavedKeys } from '@/kit/memory/savedState';

type Props = { onClose?: () => void; children: ReactNode };

/** Keeps a screen that fails from taking the app with it. */
export class Boundary extends Component<Props, { failed: boolean; retried: boolean }> {
  state = { failed: false, retried: false };
  private readonly savedKeys = new Set<string>();

  static getDerivedStateFromError() {
    return { failed: true };
  }

  componentDidCatch(error: unknown) {
    console.log('[mini-app crash]', error);
  }

  retry = () => this.setState({ failed: false, retried: true });

  beginAnew = () => {
    beginWithout(this.savedKeys);
    this.retry();
  };

  render() {
    const { failed, retried } = this.state;
    const { onClose, children } = this.props;
    if (!failed) return <SavedKeys.Provider value={this.savedKeys}>{children}</SavedKeys.Provider>;
    const blamed = retried && this.savedKeys.size > 0; // what saves nothing fails for another reason
    return <Crash onRetry={this.retry} onBeginAnew={blamed ? this.beginAnew : undefined} onClose={onClose} />;
  }
}

/** A screen whose failure leaves the others usable. */
export const guarded = <ScreenProps extends object>(Screen: ComponentType<ScreenProps>, onClose?: () => void) =>
  function Guarded(props: ScreenProps) {
    return (
      <Boundary onClose={onClose}>
        <Screen {...props} />
      </Boundary>
    );
  };

type CrashProps = {
  onRetry: () => void;
  /** Offered when trying again didn't help. */
  onBeginAnew?: () => void;
  onClose?: () => void;
};

export function Crash({ onRetry, onBeginAnew, onClose }: CrashProps) {
  const theme = useTheme();
  return (
    <View style={[styles.crash, { backgroundColor: theme.bg }]}>
      <T variant="display" accessibilityRole="header">
        This one needs a breather
      </T>
      <T dim style={styles.reason}>
        {onBeginAnew
          ? 'It still doesn’t open. It may help to begin without what it has saved. That stays on this phone, set aside.'
          : 'Something went wrong while opening it.'}
      </T>
      <Button label="Try again" size="lg" full onPress={onRetry} />
      {onBeginAnew && <Button label="Begin without it" variant="secondary" size="lg" full onPress={onBeginAnew} />}
      {onClose && <Button label="Close" variant="tertiary" full onPress={onClose} />}
    </View>
  );
}

const styles = StyleSheet.create({
  crash: { flex: 1, justifyContent: 'center', paddingHorizontal: layout.gutter, gap: space.sm },
  reason: { marginBottom: space.lg },
});
