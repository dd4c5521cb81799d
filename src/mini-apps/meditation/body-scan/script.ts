/*
 * Holds the spoken text of the body scan as one list for all lengths, from which `plan` picks the
 * steps that suit a session. The order matters to the artwork as well as to the ear: its warmth
 * rises to the highest region reached so far, so the hands, which come after the chest, do not
 * pull it down again. Each `region` has to be a key of `REGIONS`. Tests hold the number of steps
 * for each length and the time that each line needs to be read aloud, so a longer line or another
 * step can make them fail.
 */
import type { GuidedStep } from '../guided/plan';

/**
 * For the one step that stands for both legs in a session too short to visit their parts. The
 * bound is exclusive: 5 minutes is below it and 10 is not. It has to stay the same number as in
 * `LONG`, or some lengths would visit the legs twice, as a whole and in parts, and others not at
 * all.
 */
const SHORT = { below: 10 };
/**
 * The bound is inclusive, so a session of exactly 10 minutes has these steps. There are seven of
 * them, among them the calves, knees and thighs that take the place of the single step for the
 * legs. With the nine steps that carry no bound, that makes 16 places in 10 minutes, against 9 + 1
 * = 10 in 5 minutes.
 */
const LONG = { min: 10 };
/**
 * For three more places, the upper arms, jaw and forehead, which a session of 10 minutes leaves
 * out. Fifteen minutes meets the bound of `LONG` too, so the steps add up to 9 + 7 + 3 = 19. No
 * step takes more than one of these bounds: both `LONG` and `LONGEST` set `min`, and the later
 * spread would win.
 */
const LONGEST = { min: 15 };

/** From the feet to the crown. */
export const BODY_SCAN: readonly GuidedStep[] = [
  {
    title: 'Arriving',
    region: 'whole',
    bell: 'bowl-strike',
    weight: 1.3,
    lines: [
      'Settle in, lying down or sitting. The ground can hold all of your weight.',
      'Close your eyes if you like, or rest them on the light.',
      'Feel one breath come in, and a longer one go out.',
    ],
    extra: ['There is nothing to get right here. When thoughts come, greet them and return to the body.'],
  },
  {
    title: 'Feet',
    region: 'feet',
    bell: 'bell-soft',
    lines: [
      'Bring your attention down to your feet: the soles, the heels, each toe.',
      'Perhaps you notice warmth, or coolness, or the touch of a sock.',
      'Let them grow heavy and rest.',
    ],
    extra: ['If you feel very little, that is fine too. Just stay for a moment.'],
  },
  {
    ...SHORT,
    title: 'Legs',
    region: 'legs',
    lines: [
      'Move up through both legs, from the ankles to the thighs.',
      'Notice where they touch what is under you, and allow them to sink.',
    ],
  },
  {
    ...LONG,
    title: 'Ankles & calves',
    region: 'calves',
    lines: [
      'Now your ankles and calves. Feel how they lie.',
      'There may be a pull or a tingle. With the next breath out, loosen the muscles.',
    ],
    extra: ['Has your mind wandered? Come back to the light.'],
  },
  {
    ...LONG,
    title: 'Knees',
    region: 'knees',
    lines: ['Rest your attention on your knees, the front and the back.', 'They carry you all day. For now they have nothing to do.'],
  },
  {
    ...LONG,
    title: 'Thighs',
    region: 'thighs',
    lines: [
      'Feel the length of your thighs, and where they touch what is under you.',
      'Wherever they are tight, give them a little more room.',
    ],
    extra: ['Imagine them sinking by the width of a finger, as if into warm sand.'],
  },
  {
    title: 'Hips & pelvis',
    region: 'hips',
    bell: 'bell-soft',
    lines: ['Come to your hips, and feel where they rest.', 'If you would rather not stay here, go back to your feet.'],
    extra: ['The seat or the floor holds them. There is nothing that you have to do.'],
  },
  {
    title: 'Belly',
    region: 'belly',
    lines: [
      'Let your attention reach your belly.',
      'It rises as you breathe in, and falls as you breathe out.',
      'You don’t have to hold it in. It may be round and soft.',
    ],
  },
  {
    title: 'Chest & breath',
    region: 'chest',
    lines: [
      'Move up to your chest, where the ribs open and close.',
      'Maybe you can feel your heart beat.',
      'Leave each breath as it is. Your body knows how to do this.',
    ],
  },
  {
    ...LONG,
    title: 'Back',
    region: 'back',
    lines: [
      'Sense your back, from the base of the spine to the shoulder blades.',
      'It works hard to keep you upright. The floor or the chair can take over now.',
    ],
  },
  {
    title: 'Hands',
    region: 'hands',
    bell: 'bell-soft',
    lines: ['Find your hands. Feel the palms, then the fingers one by one.', 'Let them lie open, with nothing to carry.'],
    extra: ['You may notice a faint pulse in the fingertips. If not, all is well.'],
  },
  {
    ...LONG,
    title: 'Arms',
    region: 'arms',
    lines: ['Travel up through your wrists and forearms to the elbows.', 'Notice how heavy they are when nobody lifts them.'],
  },
  {
    ...LONGEST,
    title: 'Upper arms',
    region: 'upperArms',
    lines: ['Feel your upper arms, the outside and the inside.', 'If they press against your ribs, make a little space.'],
  },
  {
    title: 'Shoulders',
    region: 'shoulders',
    lines: ['Arrive at your shoulders, and notice how high they sit.', 'As you breathe out, let them slide away from your ears.'],
    extra: ['They may creep up again. When you notice, lower them once more.'],
  },
  {
    ...LONG,
    title: 'Neck & throat',
    region: 'neck',
    lines: ['Feel your neck, all the way around.', 'Swallow once if you like, and let your throat be wide.'],
  },
  {
    ...LONGEST,
    title: 'Jaw & mouth',
    region: 'jaw',
    lines: ['Notice your jaw. Are your teeth touching?', 'Leave a small gap between them, and rest your tongue.'],
    extra: ['Your lips can part a little. Nobody is watching.'],
  },
  {
    title: 'Face',
    region: 'face',
    bell: 'bell-soft',
    lines: [
      'Let your attention spread over your face: the cheeks, the nose, the eyelids.',
      'Is there any small effort left, a frown or a smile?',
      'Smooth it out, as if a warm hand passed over it.',
    ],
  },
  {
    ...LONGEST,
    title: 'Forehead & eyes',
    region: 'forehead',
    lines: [
      'Feel your forehead, and the place between your eyebrows.',
      'Behind the lids your eyes can lie back, with nothing to look for.',
    ],
  },
  {
    ...LONG,
    title: 'Crown',
    region: 'crown',
    lines: ['Come to the very top of your head.', 'Notice the touch of hair or air, and let your scalp loosen.'],
  },
  {
    title: 'Whole body',
    region: 'whole',
    bell: 'bowl-strike',
    weight: 1.4,
    lines: [
      'Now feel your body as a whole, from the toes to the crown.',
      'Breathe, and let all of it rest at once.',
      'When you are ready, move your fingers and toes, and come back slowly.',
    ],
    extra: ['Or stay just as you are, if sleep is near.'],
  },
];
