/*
 * Defines a story told in the third person, with nothing to run: one typed constant whose long
 * text sits beside the short ones. What holds the text together is the old chair, which is set up
 * in the first paragraph, stays empty through the waiting, is filled once the flower is open, and
 * is let down again in the last line. The flower keeps the time in between, so the two threads
 * have to stay in step when a paragraph is moved. `Story` is imported as a type, which leaves no
 * import behind at run time.
 */
import type { Story } from '../library';

/**
 * The chair has seven notches, and the text uses three: one, then another when the old lady is
 * settled, and one more at the end, which leaves four. A change to any of these numbers has to fit
 * the rest. The hours run in order too: the lane is full by eight, the bud trembles towards nine,
 * and the flower is fully open at nearly twelve. The garden is all white, and so is the barber’s
 * cloth, which is why a moth can take the sleeper for a flower bed. A coloured plant or cloth
 * would spoil that.
 */
export const moonGarden: Story = {
  id: 'moon-garden',
  title: 'The Moon Garden',
  teaser: 'The neighbours bring their chairs to watch one white flower open.',
  scene: 'moon-garden',
  body: `When the barber’s second chair grew too old for the shop, four men carried it down the lane and set it in his garden, among the white flowers, facing the moon. It was made of leather and iron, and a lever at its side let it back, by seven notches.

Mr Fernando was in his shop from seven in the morning until the last bus. Except on Sundays he had not seen his garden by daylight for thirty years. So he had planted it for the evening, with jasmine on the wall, daisies along the path, and tobacco flowers that hung like old lettuce all afternoon and held up their heads at six.

All of it was white, because white is the last colour to go home.

His customers at that hour were moths. They came over the wall, large and rather well dressed, and went from flower to flower without an appointment. He watered round them in his shirtsleeves, and wished them good evening.

By the kitchen door, in a paint tin, grew a plant that nobody praised. It was all elbows. Its leaves grew out of the edges of other leaves and hung down over the tin, and on three hundred and sixty-four days of the year visitors asked him why he kept it.

He kept it for the other night.

The buds came in May, on stems that drooped at first and then, over a week, bent upwards like the necks of geese. On the day when the largest had turned up its face and gone pale at the tip, Mr Fernando wrote a card and stood it in the shop window, between the price of a shave and a photograph of a lake in Switzerland. “Tonight,” said the card.

By eight the lane was full of people carrying chairs.

The schoolmaster brought a folding one. The sisters from the tea shop brought a bench, with a sister at each end of it. Mr Perera from the post office brought a stool and his mother, and went back for her cushion. They sat down along the path among the daisies and kept their voices low, because the person they had come to see was still getting dressed.

Nobody took the barber’s chair. It was the best seat in the garden, and everyone was too polite. A little girl put her doll in it, and was told to take the doll out.

The bud did nothing. Tea was poured, and Mr Fernando went along the path with a plate of biscuits and asked everybody whether they had been busy. Last year, the sisters recalled, it had opened while they were all indoors looking for the sugar. This year the sugar stood ready on the wall with a saucer on top.

Towards nine the bud trembled. The outer petals came away, thin and pinkish, and curled back one after another like fingers that will show you, after all, what they are holding. A gap appeared, and out of the gap, before there was anything one could call a flower, came the scent.

It was sweet and cool, like a cupboard where somebody once kept a melon. It went down the garden at about the pace of a person walking, and you could tell how far it had got by who stopped talking.

After that there was only the looking to do. Petal after petal came out from where there did not seem to be room for any more. You never saw it move. You looked at a moth, you looked back, and there was more of it, and the moon had got clear of the trees and was helping.

Mr Perera’s mother, who was eighty-six, asked what that big chair was doing there with nobody in it.

So they handed her into it. Mr Fernando took hold of the lever, from habit, and asked her, from habit, whether the light was in her eyes. It was, a little. It was the moon. He let her back by one notch, and then by another, and she said that this was more like it.

He fetched a clean cloth from the shop, one of the wide white ones that fasten at the neck, shook it out once and let it come down over her, as he had done all day for one person after another. Lying there she might have been a further bed of flowers. A moth thought so too, and gave some time to her left knee.

The talk grew thin and was not mended. The schoolmaster’s chin went down upon his tie, the sisters leaned together until they met in the middle of their bench, and the tea stood in the good cups and took on the temperature of the night, while the scent filled the garden up to the top of the wall, and nobody could have said any longer which of them had been the last to speak.

It was nearly twelve when the flower had opened as far as it would go, as broad as a dinner plate and so white that the wall behind it had a glow, and by that time there was one person awake to see it.

He sat on the kitchen step with his shoes off and his hands, for once, in his lap, and he looked at the flower for a long while, and then along the row of sleeping heads beside the path, noticing, since he could not help it, that most of them were due for a trim, and at last he went over, barefoot, to the old chair and, holding the lever so that it should not click, let it down by one more notch.`,
};
