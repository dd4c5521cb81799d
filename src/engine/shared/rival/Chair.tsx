import { useState } from 'react';
import { Sheet } from '@/kit/controls/Sheet';
import { Offer } from '../words/Offer';
import { Tool } from '../words/Tool';
import { type Guest, NAMES } from './rivals';

const GUESTS: readonly Guest[] = ['dog', 'cat', 'owl', 'friend'];
const ICONS: Record<Guest, string> = { dog: 'dog', cat: 'cat', owl: 'owl', friend: 'account-multiple-outline' };

type ChairProps = {
  guest: Guest;
  ink: string;
  /** What each of them is like in this game. Who is left out can't be asked over. */
  about: Partial<Record<Guest, string>>;
  onChoose: (guest: Guest) => void;
};

/** The chair opposite: it shows who sits there, and a tap asks somebody else to the table. */
export function Chair({ guest, ink, about, onChoose }: ChairProps) {
  const [choosing, setChoosing] = useState(false);
  return (
    <>
      <Tool icon={ICONS[guest]} label={NAMES[guest]} ink={ink} onPress={() => setChoosing(true)} />
      <Sheet visible={choosing} onClose={() => setChoosing(false)} title="Who would you like to play?">
        {GUESTS.filter((one) => about[one]).map((one) => (
          <Offer
            key={one}
            name={NAMES[one]}
            about={about[one] ?? ''}
            state={one === guest ? 'Here now' : 'Invite'}
            onPress={() => {
              setChoosing(false);
              if (one !== guest) onChoose(one);
            }}
          />
        ))}
      </Sheet>
    </>
  );
}
