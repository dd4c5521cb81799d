import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { heroes, layout, radius, space, T, useTheme } from '@/kit';

export function Welcome() {
  const theme = useTheme();
  const { height } = useWindowDimensions();
  return (
    <ScrollView bounces={false} showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
      <View style={[styles.photo, { height: Math.min(300, 0.34 * height), backgroundColor: theme.surface }]}>
        <Image accessibilityLabel="" source={heroes.evening} contentFit="cover" transition={400} style={StyleSheet.absoluteFill} />
        <LinearGradient colors={['transparent', 'rgba(0,0,0,0.28)']} locations={[0.55, 1]} style={StyleSheet.absoluteFill} />
      </View>
      <View style={styles.gap} />
      <T variant="hero" accessibilityRole="header">
        {'A quiet place,\njust for you'}
      </T>
      <T dim style={styles.body}>
        Hundreds of gentle ways to breathe, play and unwind. No scores to chase, nothing to lose. Let’s start with something easy.
      </T>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, paddingHorizontal: layout.gutter, paddingTop: space.sm, paddingBottom: space.xl },
  photo: { borderRadius: radius.lg, overflow: 'hidden' },
  gap: { flexGrow: 1, minHeight: 24 },
  body: { marginTop: space.sm },
});
