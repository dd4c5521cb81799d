import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { radius, useTheme } from '../look/theme';
import { useSaving } from '../memory/jsonStorage';
import { T } from './T';

/** One quiet line at the very bottom, while the storage takes nothing. It covers no button and takes no touch. */
export function NotSaving() {
  const saving = useSaving((s) => s.saving);
  const theme = useTheme();
  const { bottom } = useSafeAreaInsets();
  return (
    <View accessibilityLiveRegion="polite" style={[styles.line, { bottom }]}>
      {!saving && (
        <T variant="caption" center color={theme.text} style={[styles.words, { backgroundColor: theme.surface }]}>
          This phone isn’t saving right now
        </T>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  words: { paddingHorizontal: 12, borderRadius: radius.pill, fontSize: 11, lineHeight: 16 },
});
