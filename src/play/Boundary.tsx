import { Component, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, layout, space, T, useTheme } from '@/kit';

type Props = {
  /** Runs before the children are tried again. */
  onRetry: () => void;
  onClose: () => void;
  children: ReactNode;
};

/** Keeps a mini-app that fails from taking the app with it. */
export class Boundary extends Component<Props, { failed: boolean }> {
  state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  componentDidCatch(error: unknown) {
    console.log('[mini-app crash]', error);
  }

  retry = () => {
    this.props.onRetry();
    this.setState({ failed: false });
  };

  render() {
    return this.state.failed ? <Crash onRetry={this.retry} onClose={this.props.onClose} /> : this.props.children;
  }
}

export function Crash({ onRetry, onClose }: { onRetry: () => void; onClose: () => void }) {
  const theme = useTheme();
  return (
    <View style={[styles.crash, { backgroundColor: theme.bg }]}>
      <T variant="display" accessibilityRole="header">
        This one needs a breather
      </T>
      <T dim style={styles.reason}>
        Something went wrong while opening it.
      </T>
      <Button label="Try again" size="lg" full onPress={onRetry} />
      <Button label="Close" variant="tertiary" full onPress={onClose} />
    </View>
  );
}

const styles = StyleSheet.create({
  crash: { flex: 1, justifyContent: 'center', paddingHorizontal: layout.gutter, gap: space.sm },
  reason: { marginBottom: space.lg },
});
