/*
 * Makes available a story about one night in a lighthouse, as a constant that other modules can
 * import by name. The text moves from background to a single evening: how the cat arrived, her
 * usual round, the lamp and its clockwork, then one particular September night. The habits are
 * explained before that night so that its last scene needs no explanation, which makes the order
 * matter. The object satisfies Story at compile time, and because the import is type-only the file
 * adds no run-time dependency on the library module.
 */
import type { Story } from '../library';

/**
 * The title sits in single quotes, and its apostrophe is the curly character; a straight one would
 * end the string early and stop the file from compiling. In the body, the weight sets the
 * timetable. It sinks for four hours and then needs a hundred and forty turns, so a lamp lit at
 * around eight is wound near midnight, which agrees with “It was past midnight” after the winding.
 * The bell no longer rings, and so the cat has to come up and wake him. Her one white foot is
 * introduced early and returns with the weight, the inky page and the final sentence.
 */
export const lighthouseCat: Story = {
  id: 'lighthouse-cat',
  title: 'The Lighthouse Keeper’s Cat',
  teaser: 'A small grey inspector makes her nightly round, from haddock to lamp.',
  scene: 'lighthouse',
  body: `The lighthouse board sent an inspector once a year, in June, when the crossing was smooth. He counted the spare mantles, drew one white glove along the banister, drank a cup of tea and went home on the boat that had brought him.

One June there was a cat on the boat as well, asleep in a crate of cotton waste. The inspector left and the cat did not. Mr Garvie, who kept the light on his own, wrote in his log that the station had been inspected, and that part of the inspection was still going on.

So she was called the Inspector, and she took up the post. She was grey all over except for one front foot, which was white, and which she used for trying things.

Her round began at sunset in the oil store. She sat before the cans until she had seen enough of them. Then she crossed the yard along the top of the wall, from where a cat can make sure that there is sea on every side. There always was.

Supper came next. On most days it was haddock, and on most days she found it satisfactory.

Afterwards Mr Garvie put on his linen apron, the one without buttons, because a button can scratch a lens, and the two of them went up. The tower had a hundred and twelve steps. The Inspector took them in short runs, waited on each landing, and looked out of the window while he got his breath back, so as not to embarrass him.

At the top, curtains hung all the way round the lantern room. A lens of that size has to be kept from the sun, since on a bright afternoon it will calmly set fire to your hat. Mr Garvie drew the curtains back one after another, and the evening came in a window at a time.

He warmed the burner, opened the valve and lit the mantle. It coughed. It gave a blue flutter and then a yellow one, and then it settled to a white light with a faint hiss in it, the sound of someone about to speak and thinking better of it.

Around the lamp stood the lens, taller than he was, ring upon ring of heavy greenish glass. He let off the brake and it began to turn. Out on the water a man steering home would now see a flash, count up to eleven and see another, and know by his counting which rock this was.

What turned the lens was a weight. It was iron, as big as a milk churn, and it hung on a wire down the middle of the tower. All evening it sank past the landings, and as it sank it drove the clockwork, and the clockwork moved the glass. After four hours it reached the bottom, and somebody had to wind it up again.

The Inspector had strong feelings about the weight.

In her first summer she had tried to make it go faster, with the white foot. In her second she had tried to make it stop. By the third she had found that if she sat beside it on the stairs, and moved down one step whenever it sank as far as her whiskers, the two of them came to the bottom together, and that this was as good a way as any to spend an evening.

There was a bell in the clockwork that was meant to ring when the weight was nearly down. It had not rung for years. Mr Garvie sat in the watch room with his boots off and read seed catalogues, though there was no soil on the rock to speak of, and when it was time to wind, the cat came up from below and lay down on the sweet peas.

It took a hundred and forty turns of the handle. She sat facing him throughout, in case he should lose count.

On the fourth of September nothing happened, and when he had wound up the weight he wrote it down with care. Wind south-west, light. Sea smooth. Two drifters, and a steamer going north with all her cabins lit. He blew on the ink. The Inspector walked over the page a moment too soon and left half a footprint in the margin, and he let it stand, since it was her report as well.

It was past midnight. The room smelled of warm oil, and distantly of haddock. Moths went by outside the panes, and as the beam came round each of them was very white for an instant, and then was only a moth again.

Mr Garvie wiped a piece of brass that was already clean. He thought about sweet peas, and whether they could be got to climb a wall of that height with the weather they had, and he thought about it for so long, and so comfortably, that it stopped being a plan and was only a wall with flowers on it.

Below them the sea went about the rock with a long wash and a pause, and then, in its own time, with another.

He stretched out on the bench with his coat rolled up under his head. He would be called when he was wanted, by four feet on the stairs, as he was every night, and until then there was the great glass going round beside him, and its light passing out over the water where there was a boat, and over the water where there was none, and so round again to where it had begun.

The Inspector looked at him, and at the page with her mark on it, and saw that everything was as it had been yesterday.

Then she went out to the top stair and folded her feet beneath her, the white one last, and next to her the iron weight, newly wound and shining a little with oil, began to come down past the window, so slowly that only a cat would have seen it move.`,
};
