/*
 * Provides a story built on a count that goes up to a thousand and then back down, stored as one
 * typed object with no functions. The first half moves beans from one bowl to the other as
 * lanterns rise; the second half turns the bowls round and moves them back as lanterns burn out.
 * The figures in the prose are tied together by that arithmetic, so the text has to be edited as a
 * small calculation as well as a story. Importing Story as a type gives compile-time checking
 * without loading its module when the program runs.
 */
import type { Story } from '../library';

/**
 * One bean stands for ten paper lanterns and each lantern is doubled by its reflection: 50 beans ×
 * 10 = 500, and 500 × 2 = 1000, the number in the title. On the way down the totals include the
 * lake. At “Twenty” there are ten paper lanterns left, so 490 have gone out and 49 beans have been
 * returned, which is why the last bean but one goes back there. “Two” is then one lantern and its
 * reflection, with the fiftieth bean still in her hand. Changing the beans, the lanterns per bean
 * or the title means reworking all of these.
 */
export const lanternFestival: Story = {
  id: 'lantern-festival',
  title: 'The Night of a Thousand Lanterns',
  teaser: 'Half the lanterns are made of paper, and the lake makes the rest.',
  scene: 'lantern-festival',
  body: `It is called the Night of a Thousand Lanterns, and somebody has to make sure that it is. For nineteen years this has been Mrs Kuo, who taught arithmetic at the lake school, and who cannot eat a bunch of grapes without knowing how many there were.

She has a folding table at the end of the jetty, a cushion, a flask of ginger tea, and two bowls. One of the bowls is full of dried beans. For every ten lanterns that go up, a bean goes across.

There are fifty beans, which makes five hundred lanterns. The lake sees to the rest.

The town has never made more than that. There is not enough bamboo, and there are not enough aunts. They sit in the ferry shed from August on, with paste up to their elbows, and bend each hoop around the same old rice pot, so that they all come out one size. But every lantern that goes up over the lake has another going down in it, every bit as bright, and the people who began the festival were thrifty, and counted both.

As a young woman Mrs Kuo had her doubts about this. She has looked into it, and can find nothing wrong with the working.

It does mean that the lake must be flat. At seven the ferry stops. The hotel turns off its fountain. Old Tsai, who drives the ferry, goes along the shore with a pocketful of rice and has a word with the ducks.

“Flat?” calls Mrs Kuo.

Tsai crouches down and looks along the water with one eye. A single ripple is still on its way over to the pagoda. They give it time.

“Flat,” says Tsai.

A paper lantern must not be thrown. Two people hold it between them by its bamboo hoop, while a third puts a match to the little pad of waxed paper inside. It is a wrinkled thing to begin with. Then the wrinkles go out of it, one side and then the other, and it fills, and you feel it become lighter than it was, and then lighter than nothing, so that it tugs. You hold on for one breath more. Then you open your hands.

Ten, and a bean goes across.

People have written on them with a brush, on the side that will face the sky. The wishes in this town are of a reasonable size. A fair price for ginger. A pass in geography. One family has asked for several years that the karaoke machine next door may break, without anybody being hurt.

Two hundred. The beans are smooth, and click.

A small boy in pyjamas has come to stand at the corner of the table. He watches how it is done. “Did you count that one?” he asks, and points. “That one is the pagoda,” says Mrs Kuo. “It stays.”

He nods, and stays too, with his thumb on the edge of the bowl.

There is no band. There used to be, but the players kept stopping to look up. A man is roasting sweet potatoes in an oil drum, and he has stopped too, and nobody wants one just now. What there is instead is five hundred families saying the same word, which is hardly a word, each at the moment when their own lantern leaves them.

The last is always Mrs Kuo’s. Tsai holds the other side. What she has written on hers is a sum, quite a long one, and it comes out.

“A thousand,” she says, and the boy’s father carries him home to bed, and behind them go the grandmothers and the folding stools, and the jetty rocks a little and is level again.

Most people think that this is the end of it. But a lantern burns for as long as its wax lasts, and then it goes out, and Mrs Kuo was brought up to put things back where she found them. She turns the bowls round. She pours herself some tea. And she begins to count the lanterns out again.

They have gone a long way up by now, and are leaning together towards the hills, where there is a bit of wind. They leave as guests do. First there is one, early, by itself, and after that there are several at once, and then for some time nobody makes a move.

Tomorrow the children will go up through the tea gardens and look for the hoops and the paper, and the town hall will give them a bar of soap for every ten. In the week after the festival they are the cleanest children in the province.

Four hundred, counting the lake.

It is easier work in this direction. There is no match to wait for and no one to keep an eye on, and between one bean and the next there is room to drink some tea, and to hear the ropes of the ferry let themselves out and draw themselves in, and to notice that Tsai, on his upturned crate, has stopped looking along the water and is only facing it.

A hundred and sixty.

Those that are left are so high that they have lost their shape, and they might be anything that is small and yellow and in no need of help, and the lake, which has had a long evening of copying, copies them still, dot for dot, as carefully as it did the first.

Twenty, and the last bean but one goes back among the others, and for a long time after it there is nothing that has to be done.

Then there are two, which is to say that there is one above the hills, and one below them, and they keep each other company across all that air, and grow dim together at the same pace, and Mrs Kuo sits with the last bean in the hollow of her hand, where it has become quite warm, and lets them take as long as they want.

And when she looks again there is the pagoda, which stays, and there is the dark lake lying as flat as anyone could wish, and over the hills, and deep down under them, there are the stars, a great many, which in nineteen years nobody has ever asked her to count.`,
};
