import { Image } from 'expo-image';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Button, heroForNow, layout, radius, space, T, useTheme } from '@/kit';

/** For addresses that lead nowhere. */
export function NotFound() {
  const theme = useTheme();
  return (
    <View style={[styles.page, { backgroundColor: theme.bg }]}>
      <Image
        source={heroForNow(new Date())}
        contentFit="cover"
        transition={400}
        style={[styles.photo, { backgroundColor: theme.surface }]}
      />
      <T variant="display" accessibilityRole="header">
        Nothing here but quiet
      </T>
      <T dim style={styles.reason}>
        This address leads nowhere. Today is a good place to start again.
      </T>
      <Button label="Go to Today" size="lg" full onPress={() => router.replace('/')} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'center', paddingHorizontal: layout.gutter, gap: space.sm },
  photo: { height: 180, borderRadius: radius.lg, marginBottom: space.lg },
  reason: { marginBottom: space.lg },
});
