import { type Colour, hex, mix, parseColor, WHITE } from '@/kit/numbers/colour';

export type FeelingLeaf = { name: string; desc: string };
export type FeelingSecondary = { name: string; desc: string; leaves: readonly [FeelingLeaf, FeelingLeaf] };
export type FeelingFamily = {
  name: string;
  color: string;
  /** The overall mood that goes with it, from 1 to 5. */
  mood: number;
  desc: string;
  /** One small thing that may help. */
  helps: string;
  secondaries: readonly FeelingSecondary[];
};

type Word = readonly [name: string, desc: string];

const feeling = ([name, desc]: Word, ...leaves: [Word, Word]): FeelingSecondary => {
  const [first, second] = leaves.map(([name, desc]) => ({ name, desc }));
  return { name, desc, leaves: [first, second] };
};

/** The core feelings, clockwise. Their names are what the journal keeps: a changed one would no longer find its colour. */
export const FAMILIES: readonly FeelingFamily[] = [
  {
    name: 'Happy',
    color: '#E9B652',
    mood: 5,
    desc: 'Something is going well, and you can feel it: a warmth, a lightness, a wish to stay in it a little longer.',
    helps: 'Stay with it for three slow breaths, or tell someone what made the moment good.',
    secondaries: [
      feeling(
        ['Playful', 'You want to joke, move and try things for fun.'],
        ['Silly', 'You don’t mind being a little ridiculous, and it feels good.'],
        ['Cheeky', 'You feel like teasing someone, and you mean it kindly.'],
      ),
      feeling(
        ['Content', 'You have enough, and nothing has to change.'],
        ['Free', 'Nothing holds you back, and the choice is yours.'],
        ['Joyful', 'A bright, full happiness that wants to come out.'],
      ),
      feeling(
        ['Curious', 'You want to know more, and it draws you closer.'],
        ['Interested', 'Something has caught your attention and keeps it.'],
        ['Inquisitive', 'You are full of questions and want to get to the bottom of it.'],
      ),
      feeling(
        ['Proud', 'You did something that matters to you.'],
        ['Confident', 'You trust yourself to handle what comes.'],
        ['Accomplished', 'You finished something that was not easy.'],
      ),
      feeling(
        ['Valued', 'You can tell that you matter to others.'],
        ['Respected', 'People take you and your view seriously.'],
        ['Accepted', 'You belong as you are, with nothing to prove.'],
      ),
      feeling(
        ['Peaceful', 'It is quiet inside, with nothing to fight or to fix.'],
        ['Loving', 'You feel warmly towards someone and wish them well.'],
        ['Thankful', 'Something good came to you, and you are glad of it.'],
      ),
      feeling(
        ['Hopeful', 'You can imagine that things will turn out well.'],
        ['Optimistic', 'You expect more good than bad from what lies ahead.'],
        ['Inspired', 'Something has woken a wish in you to make or change things.'],
      ),
    ],
  },
  {
    name: 'Surprised',
    color: '#E3976C',
    mood: 4,
    desc: 'Something came that you did not expect. For a moment everything stops while your mind catches up.',
    helps: 'Give yourself a minute before you answer. Feel your feet on the floor and look around.',
    secondaries: [
      feeling(
        ['Startled', 'Something sudden made you jump.'],
        ['Shocked', 'It hit you so hard that you can’t take it in yet.'],
        ['Jumpy', 'Your body is on guard, and small noises make you start.'],
      ),
      feeling(
        ['Confused', 'Things don’t fit together for you yet.'],
        ['Puzzled', 'Something doesn’t add up, and you keep turning it over.'],
        ['Disoriented', 'You have lost your bearings and need a moment to find them.'],
      ),
      feeling(
        ['Amazed', 'This is far more than you expected.'],
        ['Astonished', 'You can hardly believe that it really happened.'],
        ['Awed', 'You are in front of something much greater than yourself.'],
      ),
      feeling(
        ['Excited', 'Something is coming, and you can hardly sit still.'],
        ['Eager', 'You want to begin, and waiting is hard.'],
        ['Energised', 'You are wide awake and want to use your strength.'],
      ),
    ],
  },
  {
    name: 'Bad',
    color: '#8FB596',
    mood: 2,
    desc: 'Less a sharp pain than a weight on the day: too much of something, too little of it, or no strength left.',
    helps: 'Look after one need first: water, food, fresh air, or ten minutes without a task.',
    secondaries: [
      feeling(
        ['Bored', 'Nothing holds your attention, and time drags.'],
        ['Indifferent', 'It makes no difference to you either way.'],
        ['Apathetic', 'Even what you usually care about doesn’t move you now.'],
      ),
      feeling(
        ['Busy', 'Too many things want you at the same time.'],
        ['Pressured', 'More is expected of you than feels possible.'],
        ['Rushed', 'You are hurrying, and still you feel behind.'],
      ),
      feeling(
        ['Stressed', 'You are carrying more than you have strength for.'],
        ['Overwhelmed', 'It is all too much at once, and you can’t see where to begin.'],
        ['Frazzled', 'You have been stretched for too long, and your nerves are thin.'],
      ),
      feeling(
        ['Tired', 'Your body or your mind is asking for rest.'],
        ['Sleepy', 'Your eyes are heavy, and sleep is what you need.'],
        ['Drained', 'You gave all you had, and there is nothing left for now.'],
      ),
    ],
  },
  {
    name: 'Fearful',
    color: '#78AEBF',
    mood: 2,
    desc: 'Something in you senses danger and wants to keep you safe. Your body may be tense, quick and wide awake.',
    helps: 'Make the out-breath longer than the in-breath, and name five things you can see.',
    secondaries: [
      feeling(
        ['Scared', 'Something feels dangerous, and you want to be safe.'],
        ['Helpless', 'You can’t see anything that you could do about it.'],
        ['Frightened', 'Fear has hold of you, and your heart is beating fast.'],
      ),
      feeling(
        ['Anxious', 'You feel uneasy about what might happen.'],
        ['Worried', 'Your thoughts keep going back to what could go wrong.'],
        ['Restless', 'You can’t settle, as if something still had to be done.'],
      ),
      feeling(
        ['Insecure', 'You doubt yourself, or your place with others.'],
        ['Inadequate', 'You feel that you are not enough for what is asked of you.'],
        ['Inferior', 'You hold yourself up against others and feel smaller.'],
      ),
      feeling(
        ['Weak', 'You feel without the strength that this needs.'],
        ['Worthless', 'It feels as if you don’t matter. You do. Don’t stay alone with it.'],
        ['Insignificant', 'You feel small and easy to overlook.'],
      ),
      feeling(
        ['Rejected', 'Someone turned you away, and it stings.'],
        ['Excluded', 'Others are together, and you were left out.'],
        ['Unwanted', 'You feel that you are in the way, or not welcome.'],
      ),
      feeling(
        ['Threatened', 'Something that you need or love seems at risk.'],
        ['Nervous', 'Something is coming up, and your body is tense already.'],
        ['Exposed', 'Others can see more of you than you want to show.'],
      ),
    ],
  },
  {
    name: 'Angry',
    color: '#D9786A',
    mood: 2,
    desc: 'Something is unfair, or somebody crossed a line. Anger is the strength that wants to put it right.',
    helps: 'Move before you speak: walk, shake out your arms, or let one long breath go first.',
    secondaries: [
      feeling(
        ['Let down', 'Someone you counted on wasn’t there for you.'],
        ['Betrayed', 'Someone you trusted has broken that trust.'],
        ['Resentful', 'An old unfairness still burns when you think of it.'],
      ),
      feeling(
        ['Humiliated', 'You were made to feel small in front of others.'],
        ['Disrespected', 'Someone treated you as if you didn’t count.'],
        ['Ridiculed', 'Someone laughed at you, and it wasn’t kind.'],
      ),
      feeling(
        ['Bitter', 'It was unfair, and the taste of it has stayed.'],
        ['Indignant', 'Something is plainly wrong, and you won’t just accept it.'],
        ['Violated', 'Someone crossed a line that was yours to draw.'],
      ),
      feeling(
        ['Mad', 'You are hot with anger, and it wants out.'],
        ['Furious', 'Your anger is so strong that it is hard to think.'],
        ['Jealous', 'You fear losing someone, or you want what someone else has.'],
      ),
      feeling(
        ['Aggressive', 'You feel like attacking, with words or more.'],
        ['Provoked', 'Someone keeps pushing, and you are close to pushing back.'],
        ['Hostile', 'You see someone as an enemy and are ready for a fight.'],
      ),
      feeling(
        ['Frustrated', 'You keep trying, and something keeps stopping you.'],
        ['Infuriated', 'It has gone on for too long, and now you are boiling.'],
        ['Annoyed', 'Something small keeps getting on your nerves.'],
      ),
      feeling(
        ['Distant', 'You have moved away inside, to keep the hurt out.'],
        ['Withdrawn', 'You would rather be alone, and you say little.'],
        ['Numb', 'You feel almost nothing, as if it were happening far away.'],
      ),
      feeling(
        ['Critical', 'You see what is wrong, and can’t let it pass.'],
        ['Sceptical', 'You don’t quite believe it and want to see for yourself.'],
        ['Dismissive', 'You have decided that it isn’t worth your time.'],
      ),
    ],
  },
  {
    name: 'Disgusted',
    color: '#A8B26E',
    mood: 2,
    desc: 'Something goes against your senses or your values, and everything in you wants to move away from it.',
    helps: 'Take a step back, if you can. Then ask yourself what you care about that was touched.',
    secondaries: [
      feeling(
        ['Disapproving', 'You think that something isn’t right.'],
        ['Judgemental', 'You have judged someone, and not kindly.'],
        ['Embarrassed', 'Something awkward happened, and you wish nobody had seen.'],
      ),
      feeling(
        ['Disappointed', 'You had hoped for more than this.'],
        ['Appalled', 'It is so wrong that you can hardly believe it.'],
        ['Revolted', 'It turns your stomach, and you want it gone.'],
      ),
      feeling(
        ['Awful', 'Something feels deeply unpleasant, inside or out.'],
        ['Nauseated', 'You feel sick, from something real or from the thought of it.'],
        ['Detestable', 'You find it hard to like yourself right now.'],
      ),
      feeling(
        ['Repelled', 'Everything in you wants to keep away.'],
        ['Horrified', 'It is so dreadful that you can’t look, and can’t look away.'],
        ['Hesitant', 'Something holds you back, and you aren’t sure you want this.'],
      ),
    ],
  },
  {
    name: 'Sad',
    color: '#7E97C2',
    mood: 2,
    desc: 'Something is lost, missing or hurting. Sadness slows you down, so that you can feel it and be comforted.',
    helps: 'It may stay as long as it needs. A blanket, a warm drink or a kind voice can help.',
    secondaries: [
      feeling(
        ['Lonely', 'You miss being close to someone.'],
        ['Isolated', 'You feel cut off, as if a wall stood between you and others.'],
        ['Abandoned', 'Someone you needed has gone, and you are left behind.'],
      ),
      feeling(
        ['Vulnerable', 'You could easily be hurt right now.'],
        ['Victimised', 'Someone treated you badly, and you couldn’t stop it.'],
        ['Fragile', 'It would take very little to make you cry.'],
      ),
      feeling(
        ['Despair', 'It is dark right now. Don’t stay alone with it.'],
        ['Grief', 'You have lost someone or something you love, and it aches.'],
        ['Powerless', 'Things happen to you, and nothing you do seems to change them.'],
      ),
      feeling(
        ['Guilty', 'You did something that you wish you hadn’t.'],
        ['Ashamed', 'You want to hide, as if something were wrong with you.'],
        ['Remorseful', 'You are sorry for what you did and want to make it good.'],
      ),
      feeling(
        ['Low', 'Everything feels heavy and grey today.'],
        ['Empty', 'Where a feeling should be, there is nothing.'],
        ['Hopeless', 'It feels as if this will never get better. Please tell someone today.'],
      ),
      feeling(
        ['Hurt', 'Something or someone has caused you pain.'],
        ['Wounded', 'It went deep, and it still hurts when something touches it.'],
        ['Heartbroken', 'Someone you love is lost to you, and everything aches.'],
      ),
    ],
  },
];

/** A slice of the wheel. */
export type WheelNode = {
  /** 0 for a core feeling, 1 for a feeling within it, 2 for a precise word. */
  ring: 0 | 1 | 2;
  family: number;
  /** Its place among the feelings of the family, and among the two words of that feeling; −1 for none. */
  sec: number;
  leaf: number;
  name: string;
  desc: string;
  /** In radians, clockwise from the right, before the wheel is turned. */
  start: number;
  end: number;
};

export const LEAF_COUNT = 2 * FAMILIES.reduce((sum, { secondaries }) => sum + secondaries.length, 0);
export const LEAF_SPAN = (2 * Math.PI) / LEAF_COUNT;

export const NODES = cutWheel();
export const CORES = NODES.filter(({ ring }) => ring === 0);

function cutWheel() {
  const nodes: WheelNode[] = [];
  let at = 0;
  FAMILIES.forEach(({ name, desc, secondaries }, family) => {
    const familyStart = at * LEAF_SPAN;
    secondaries.forEach(({ name, desc, leaves }, sec) => {
      const start = at * LEAF_SPAN;
      leaves.forEach((word, leaf) => {
        nodes.push({ ring: 2, family, sec, leaf, ...word, start: at * LEAF_SPAN, end: (at + 1) * LEAF_SPAN });
        at++;
      });
      nodes.push({ ring: 1, family, sec, leaf: -1, name, desc, start, end: at * LEAF_SPAN });
    });
    nodes.push({ ring: 0, family, sec: -1, leaf: -1, name, desc, start: familyStart, end: at * LEAF_SPAN });
  });
  return nodes;
}

/** Tells the slices apart. */
export const nodeKey = ({ family, sec, leaf }: Pick<WheelNode, 'family' | 'sec' | 'leaf'>) => `${family}.${sec}.${leaf}`;

/** The names from the core feeling out to the slice. */
export function pathOf({ family, sec, leaf }: Pick<WheelNode, 'family' | 'sec' | 'leaf'>) {
  const core = FAMILIES[family];
  const secondary = core.secondaries[sec];
  return [core, secondary, secondary?.leaves[leaf]].flatMap((word) => word?.name ?? []);
}

const towards = (end: Colour) => (colour: string, t: number) => hex(mix(parseColor(colour) ?? WHITE, end, t));

/** A colour a part of the way to white. */
export const tint = towards(WHITE);
/** A colour a part of the way to black. */
export const shade = towards([0, 0, 0]);
