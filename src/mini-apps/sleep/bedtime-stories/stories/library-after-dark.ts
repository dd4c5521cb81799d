/*
 * Declares a story about a librarian who reads a book that sends its readers to sleep, held as an
 * object literal with its display texts and one long body string. The prose is paced to do what it
 * describes: the opening has brisk sentences and small jokes, the book's own sentences grow
 * longer, and the final paragraph is a single sentence with no event in it. Splitting that ending
 * into short sentences would undo the effect. The module has no behaviour beyond creating the
 * constant, and its import is needed only by the type checker.
 */
import type { Story } from '../library';

/**
 * The page numbers carry the plot. Lost bookmarks lie between pages sixty-two and sixty-four, so
 * no borrower is seen to have got further, and she sets out to learn what is on page sixty-five.
 * She falls asleep with her finger on the second gate in a sentence from page sixty-two, so she
 * does not reach it either; moving any of these pages would spoil that. The hedge has its own
 * sums: hawthorn, hazel, field maple and wild pear are four kinds, about four hundred years by the
 * Canon's rule. The wild pear, hazel and maple come back later, so keep the names the same.
 */
export const libraryAfterDark: Story = {
  id: 'library-after-dark',
  title: 'The Library After Closing',
  teaser: 'A librarian sits down to finish the book that nobody has finished.',
  scene: 'library',
  body: `At ten to eight Miss Lacey went round the library putting out the reading lamps, one table at a time, beginning with the table furthest from the door. In this way people were told to go home without anybody having to say so.

Then she let down the latch, took the trolley by its handle, and began to put the day away.

It had been a wet Thursday in November and sixty-one books had come back. The trolley had one wheel that wished to go to Geography. She let it, since some of the books did too, and from there they worked their way along the shelves, past the green armchair and under the gallery, as far as the tall window with the lime tree in it.

People leave things in books. Miss Lacey held each one by its covers and shook it, gently, before it went back, and whatever fell out she kept in a biscuit tin: bus tickets for the most part, and here and there a pansy. Once, in a life of Napoleon, there had been a rasher of bacon. That had not gone into the tin.

She knew the town by its returns. Cookery came back with flour in the hinges. Sea stories came back with sand in them, even in winter. Whoever borrowed the poets ate oranges. The doctor’s boy had had the same book about submarines since June, and she had decided not to notice.

And then there was the Canon.

This was what the staff called a thick brown volume by the name of The Hedges of the Lower Hundred, with Some Remarks on Gates, written in his retirement by a canon of the cathedral. It lived at the far end of Local History, down by the radiator. No other book in the building was borrowed so often, and there were seven people waiting for it.

None of the seven cared for hedges. The night nurse asked for it whenever her shifts changed. The stationer had it every spring, and a man who drove lorries to Spain took it out before each journey, and again after. They all brought it back on the day that it was due, looking well. Not one of them could say how it ended.

This evening the Canon lay at the bottom of the trolley. Miss Lacey took him by the covers and shook, and out fell four bus tickets, a hairpin, a bookmark from Seville and a leaf. They had all been lying between page sixty-two and page sixty-four.

She had worked there for twenty-six years, and it seemed to her that somebody ought to know what happened on page sixty-five.

So she put one lamp on again, down at the end of Local History, and looked about her, and then sat on the carpet with her back against the radiator, which she had not done in that library since she was seven. It was still the best place. She took off her shoes and opened the Canon at the beginning.

He began with mud, and he was fair to it. He went on to hawthorn. You could tell the age of a hedge, he said, by walking thirty paces beside it and counting the kinds of tree, and allowing a hundred years for each, and he invited the reader to come out with him and try.

By page twenty they had counted hawthorn, hazel, field maple and a wild pear. Miss Lacey knew the lane he meant. She had gone along it on her bicycle as a girl, with her lunch in the basket, between banks so high that all you saw of anybody coming the other way was the top of a hat.

On page forty the Canon remembered a gate that he had left out, and they went back for it. A good gate, he said, is hung in such a way that it will close by itself behind a person who is thinking of something else.

The rain had settled in. Up in the gallery the old boards let go of the day, one here and one there, as they did each evening when the last reader had gone and there was no longer any need to stand up straight.

She noticed that his sentences were getting longer. They had been short ones in the mud. It occurred to her that a man who had preached for forty years, on Sundays, after lunch, to people he was fond of, might know exactly what he was doing, and she turned to page sixty-two and put a finger under the line to help it along.

“From the wild pear,” wrote the Canon, “the hedge goes down beside the field called Long Friday as far as a gate, at which it is usual to lean for a time, and from that gate, keeping the hazels on the left hand, it goes on beside the field called Little Friday to another gate, which is much like the first, and at which one may also lean.”

Miss Lacey leaned. The lamp shone on the carpet and on her two shoes, side by side, and outside the tall window the lime tree moved a little and was content with that.

Her finger had come to the second gate, and there it stayed, on the top bar, with the whole of the evening field on the other side of it.

And the hedge went on without her, as it had gone on without the nurse and the stationer and the man who drove to Spain, hazel and maple and hazel, down one side of a field and along the bottom of the next, in no particular hurry to be finished, with a gate wherever a person might want one, and the grass worn smooth in front of every gate, where people had stood and looked over, and stayed rather longer than they meant to.`,
};
