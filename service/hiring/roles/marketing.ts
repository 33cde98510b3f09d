/*
 * Defines the marketing and design jobs that a new job can start from, as data that library.ts
 * joins with the other families. The two entries test in different ways: one begins with a timed
 * step of sums and choices that has a pass mark, the other relies on work samples and a video,
 * with neither a time nor a pass mark set. Open questions come with a note on what a good answer
 * shows, kept apart from the question itself. A task without a helper here, the upload, is written
 * out as a literal block with its accepted kinds of file.
 */
import { cv, expectedPay, family, howMany, quiz, scenario, show, sum, video, written } from './write-role'

/**
 * The first two sums share one story: ৳12,000 / 80 messages = ৳150 each, then 10% of those 80
 * people is 8 buyers, and 8 × ৳2,500 = ৳20,000. A change to the 80 therefore alters both answers,
 * and the second can't stand before the first. The quiz compares the cost of a customer, not of a
 * message: A needs 20 messages at ৳90, so ৳1,800, and B needs 8 at ৳150, so ৳1,200. These results
 * also stand in the text of the first option, which has to follow when a price or a ratio changes.
 * The designer's written question likewise refers to the upload just before it.
 */
export const marketingRoles = family('Marketing', [
  {
    id: 'digital-marketing',
    name: 'Digital marketing executive',
    fn: 'Marketing',
    blurb: 'Plans posts and ads, spends the budget well and reports what it brought.',
    words: 'marketer, social media, SEO, Facebook ads, campaign, brand, মার্কেটিং, বিজ্ঞাপন, ফেসবুক',
    about: `
You run our pages and ads: plan the month, write and schedule posts, set up campaigns and answer the first questions that come in. Every Sunday you show what was spent and what it brought, in numbers that anybody understands.

You work with one designer and our sales team, who tell you which leads were good.

You'll need two years with social media ads, tidy Bangla and English, and the honesty to stop what doesn't work.`,
    form: [
      cv,
      howMany('How many years have you run paid ads?', {
        rules: [{ when: '<1', flag: true, reason: 'Under a year with paid ads' }],
      }),
      howMany('What is the largest monthly ad budget you were in charge of, in taka?'),
      { kind: 'link', label: 'A page or campaign that you ran', required: false },
      expectedPay,
    ],
    steps: [
      {
        t: 'Numbers and judgement',
        minutes: 15,
        passMark: 60,
        blocks: [
          sum('An ad cost ৳12,000 and brought 80 messages. What did one message cost, in taka?', 150),
          sum('Of those 80 people, 10% bought for ৳2,500 each. What were the sales, in taka?', 20000),
          quiz(
            'Ad A brings messages at ৳90, of which one in 20 buys. Ad B at ৳150, of which one in 8 buys. Which do you keep?',
            [
              'B: a customer costs ৳1,200, with A ৳1,800',
              'A: its messages are cheaper',
              'Both with half the budget',
            ],
            { at: 1 },
          ),
          scenario(
            'An angry comment under your ad says that the product broke after a week. What do you do?',
            [
              'Answer there within the hour, say sorry, and ask for the order number in a message',
              'Hide the comment',
              'Answer that it must have been used wrongly',
            ],
          ),
        ],
      },
      {
        t: 'Show us',
        blocks: [
          written(
            'Write a post in Bangla that sells a raincoat for motorbike riders in July, at most 60 words.',
            'One clear benefit; sounds like a person; says what to do next.',
            [30, 100],
          ),
          written(
            'We have ৳50,000 for Eid. How do you split it over four weeks, and why?',
            'Tests first, then more on what works; keeps some for the last days; says how it is measured.',
          ),
          show('Something you made that you’re proud of', 'Quality, and what was their own share of it.'),
        ],
      },
    ],
    criteria: ['Communication', 'Problem solving', 'Role skills'],
  },
  {
    id: 'content-designer',
    name: 'Content and graphic designer',
    fn: 'Design',
    blurb: 'Makes pictures, short videos and texts that people stop for.',
    words: 'graphics, artist, illustrator, video editor, copywriter, creative, ডিজাইনার, গ্রাফিক্স, ভিডিও',
    about: `
You make what people see of us first: posts, short videos, leaflets and the pictures on our packs. You take a rough idea and bring back two good versions the next day.

You'll need a portfolio, a sure hand with Bangla type, and the calm to change something for the third time.

We work from our office, with a good screen and a camera for you.`,
    form: [
      cv,
      { kind: 'link', label: 'Your portfolio' },
      {
        kind: 'multi',
        label: 'What do you do well?',
        options: ['Still pictures', 'Short videos', 'Photography', 'Writing in Bangla', 'Packaging'],
      },
      expectedPay,
    ],
    steps: [
      {
        t: 'A small task',
        blocks: [
          {
            type: 'upload',
            q: 'Design a square post that announces a shop’s opening in Sylhet on a Friday. An hour is enough.',
            guide: 'Read at a glance on a phone; Bangla set with care; date and place are easy to find.',
            accept: 'image,pdf',
          },
          written(
            'What did you leave out of it, and why?',
            'Knows what matters most, and says so simply.',
            [30, 100],
          ),
        ],
      },
      {
        t: 'Say hello',
        blocks: [
          video(
            'Show us one piece of your work and tell us what you’d do differently today.',
            'Explains choices; can look at own work from outside.',
          ),
        ],
      },
    ],
    criteria: [
      'Communication',
      {
        t: 'Craft',
        anchors: [
          'Crowded or careless',
          'Clean and easy to read',
          'Makes one stop, and every detail is right',
        ],
      },
      'Reliability',
    ],
  },
])
