import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { fadeOut, Icon } from '@/kit';
import { DeckCard } from './DeckCard';
import type { AutoPlay } from './useAutoPlay';
import type { Deck } from './useDeck';

const VISIBLE = 3;
const HEART = 120;

export type StackProps = { deck: Deck; play: AutoPlay; w: number; h: number };

/** The next three cards, and the heart that shows for a moment over them. */
export function Stack({ deck, play, w, h }: StackProps) {
  const { cards, position, filter, seed, idx, favs, entering, heart, cardDone, toggleCardFavourite } = deck;
  const dragP = useSharedValue(0);
  const ranks = Array.from({ length: Math.min(VISIBLE, cards.length) }, (_, rank) => rank).reverse();
  const popping = useAnimatedStyle(() => ({ opacity: heart.value, transform: [{ scale: 0.9 + 0.1 * heart.value }] }));
  return (
    <View style={{ width: w, height: h + 40 }}>
      {/* With another choice of cards, the old ones fade out together. A single card is out of sight when it goes. */}
      <Animated.View key={`${filter}:${seed}`} exiting={fadeOut()} style={StyleSheet.absoluteFill}>
        {ranks.map((rank) => {
          const card = cards[(position + rank) % cards.length];
          return (
            <DeckCard
              // By its step: it is the same card while it rises and sinks.
              key={idx + rank}
              card={card}
              rank={rank}
              w={w}
              h={h}
              reveal={rank === 0 ? play.reveal : play.waiting}
              dragP={dragP}
              flyNonce={play.flyNonce}
              fav={favs.includes(card.id)}
              entering={entering}
              onSwiped={cardDone}
              onCaught={play.readAgain}
              onDoubleTap={() => toggleCardFavourite(card.id, true)}
            />
          );
        })}
      </Animated.View>
      <Animated.View aria-hidden style={[styles.heart, { top: (h - HEART) / 2 }, popping]}>
        <Icon name="heart" size={HEART} color="rgba(255,255,255,0.92)" />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  heart: { position: 'absolute', left: 0, right: 0, zIndex: 11, alignItems: 'center', pointerEvents: 'none' },
});
