import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { memo } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { Icon, radius, space, T } from '@/kit';
import { useFontScale } from '@/platform/fontScale';
import { type AffirmationCard, THEMES } from './cards';
import { paintingOf } from './paintings';
import { type CardMotion, useCardMotion } from './useCardMotion';
import { Words } from './Words';

export type DeckCardProps = CardMotion & {
  card: AffirmationCard;
  /** How many of its words are lit. */
  reveal: SharedValue<number>;
  fav: boolean;
};

export const CORNER = 28;
/** Label and heart stand there, and as much stays free below the words. It grows with the letters. */
const EDGE = 50;

/** One card of the stack. */
export function DeckCard({ card, reveal, fav, ...motion }: DeckCardProps) {
  const { rank, w, h, onDoubleTap } = motion;
  const { label, ink } = THEMES[card.theme];
  const { lying, gesture } = useCardMotion(motion);
  const top = rank === 0;
  const edge = EDGE * useFontScale();
  return (
    <GestureDetector gesture={gesture} touchAction="none">
      <Animated.View
        accessible={top}
        role="group"
        aria-hidden={!top}
        accessibilityLabel={`${label} affirmation: ${card.text}${fav ? '. In favourites' : ''}`}
        accessibilityHint="Swipe for the next card, double tap to favourite"
        accessibilityActions={[{ name: 'activate' }]}
        onAccessibilityAction={onDoubleTap}
        style={[
          styles.card,
          { width: w, height: h, paddingVertical: edge, zIndex: 10 - rank, pointerEvents: top ? 'auto' : 'none' },
          lying,
        ]}
      >
        <CardArt id={card.id} theme={card.theme} w={w} h={h} />
        <View style={styles.top}>
          <View style={styles.label}>
            <T variant="label" color={ink}>
              {label}
            </T>
          </View>
          {fav && <Icon name="heart" size={22} color={ink} />}
        </View>
        <Words
          key={card.id}
          text={card.text}
          size={sizeOf(card.text, w)}
          ink={ink}
          width={w - 2 * space.xl}
          height={h - 2 * edge}
          reveal={reveal}
        />
        <View style={styles.land} />
      </Animated.View>
    </GestureDetector>
  );
}

function sizeOf({ length }: string, w: number) {
  const size = length < 45 ? 31 : length < 75 ? 27 : length < 105 ? 23 : 20;
  return size * Math.min(1, w / 340);
}

type CardArtProps = Pick<AffirmationCard, 'id' | 'theme'> & {
  w: number;
  h: number;
  /** Which end of the painting a low card shows: its land, where there are few words, or its sky. */
  end?: 'land' | 'sky';
};

/** How much higher than wide the paintings are. */
const TALL = 1.32;

/** The card's watercolour. */
export const CardArt = memo(function CardArt({ id, theme, w, h, end = 'land' }: CardArtProps) {
  const [pale, deep] = THEMES[theme].colors;
  const { picture, mirrored, zoom, shift } = paintingOf({ id, theme });
  const width = zoom * w;
  const place = {
    width,
    height: Math.max(h, TALL * width),
    left: (w - width) * shift,
    [end === 'land' ? 'bottom' : 'top']: 0,
    transform: [{ scaleX: mirrored ? -1 : 1 }],
  };
  return (
    <View aria-hidden style={styles.art}>
      {/* Until the picture is there. */}
      <LinearGradient colors={[pale, deep]} style={StyleSheet.absoluteFill} />
      <Image source={picture} contentFit="cover" style={[styles.painting, place]} />
    </View>
  );
});

/** Browsers otherwise paint a card anew at every frame while it moves. */
const MOVED = { willChange: 'transform' } as ViewStyle;

const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    top: 0,
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: CORNER,
    boxShadow: '0 8px 20px rgba(50,30,10,0.28)',
    ...MOVED,
  },
  art: { ...StyleSheet.absoluteFill, zIndex: -1, borderRadius: CORNER, overflow: 'hidden' },
  painting: { position: 'absolute' },
  /** What is painted stands low: the words stand a little above the middle, if there are not too many. */
  land: { flexShrink: 1, height: 52 },
  top: {
    position: 'absolute',
    top: space.lg,
    left: space.lg,
    right: space.lg,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  label: { paddingHorizontal: space.md, paddingVertical: space.xs, borderRadius: radius.pill, backgroundColor: 'rgba(255,255,255,0.35)' },
});
