import { Sheet } from '@/kit/controls/Sheet';
import { Offer } from '../../shared/words/Offer';
import { type Grade, gradeOf, SONGS, songAt } from './songs';

const ABOUT: Record<Grade, string> = { any: 'Any key plays.', lanes: 'Only gold is loud.', thumbs: 'For two thumbs.' };

type SongListProps = { visible: boolean; round: number; onClose: () => void; onChoose: (round: number) => void };

/** All songs, easy ones first. */
export function SongList({ visible, round, onClose, onChoose }: SongListProps) {
  return (
    <Sheet visible={visible} onClose={onClose} title="All songs">
      {visible && <Songs round={round} onClose={onClose} onChoose={onChoose} />}
    </Sheet>
  );
}

function Songs({ round, onClose, onChoose }: Omit<SongListProps, 'visible'>) {
  const rounds = Array.from({ length: SONGS }, (_, n) => n).sort((a, b) => (a % 3) - (b % 3) || a - b);
  return rounds.map((one) => (
    <Offer
      key={one}
      name={songAt(one).title}
      about={ABOUT[gradeOf(one)]}
      state={one === round % SONGS ? 'Again' : 'Play'}
      onPress={() => {
        onClose();
        onChoose(one);
      }}
    />
  ));
}
