/*
 * Describes jobs on and around a garment factory floor as data, from the advert to the questions
 * asked and the criteria applied. Each entry is self-contained: nothing is shared between them
 * except the helpers and ready-made fields such as the CV. What a form asks and what the steps
 * test are separate lists, and only form answers carry rules here, which attach a reason to a
 * certain answer. Where a question has a Bangla text beside the English one, both state the same
 * facts and have to be edited together. The finished family joins the others in library.ts.
 */
import {
  choose,
  cv,
  expectedPay,
  family,
  howMany,
  must,
  quiz,
  scenario,
  startDay,
  sum,
  voice,
  written,
} from './write-role'

/**
 * A rule's condition repeats the option it is about, so renaming 'None yet' means changing both
 * places. The sums, by hand: 60 pieces × 8 hours = 480; 30 people × 480 minutes × 60% = 8,640
 * minutes, which at 12 a piece makes 720; 26 of 650 and 5 of 125 are both 4%; 54 - 1 = 53 cm; 0.2
 * × 6 + 0.25 + 0.60 = 2.05 dollars; 10,000 × 0.2 × 1.05 = 2,100 kilos. The fabric date counts 30 +
 * 20 + 5 = 55 days back from 30 June: 30 days reach 31 May, 25 more reach 6 May.
 */
export const factoryRoles = family('Garments and factory', [
  {
    id: 'sewing-operator',
    name: 'Sewing operator',
    fn: 'Production',
    blurb: 'Sews clean seams at a steady pace, on one machine or several.',
    words: 'garment worker, garments, tailor, stitching, machine operator, সেলাই, অপারেটর, গার্মেন্টস, দর্জি',
    about: `
You sew on our knitwear lines: plain, overlock or flatlock, whichever you know. Your line chief gives you one operation at a time, and you keep its quality and its pace.

Wages follow the government's grades, overtime is paid double and on time, and there is a canteen and a day care for children.

You'll need to have worked on one machine for six months. If you know more than one, you begin in a higher grade.`,
    form: [
      choose('Which machine do you know best?', ['Plain machine', 'Overlock', 'Flatlock', 'None yet'], {
        bn: 'কোন মেশিন সবচেয়ে ভালো পারেন?',
        rules: [{ when: 'None yet', flag: true, reason: 'Knows no machine yet: helper?' }],
      }),
      howMany('For how many years have you sewn in a factory?', { bn: 'কারখানায় কত বছর সেলাই করেছেন?' }),
      {
        kind: 'text',
        label: 'In which factory did you work last?',
        required: false,
        bn: 'শেষ কোন কারখানায় কাজ করেছেন?',
      },
      startDay,
    ],
    steps: [
      {
        t: 'About your work',
        minutes: 6,
        blocks: [
          quiz(
            'Your needle breaks. What do you do first?',
            [
              'Stop, find all the pieces, and tell the line chief',
              'Put in a new one and go on',
              'Ask a colleague for hers',
            ],
            { at: 1, bn: 'আপনার সুই ভেঙে গেল। প্রথমে কী করবেন?' },
          ),
          sum('You sew 60 pieces in an hour. How many are that in 8 hours?', 480, {
            bn: 'ঘণ্টায় ৬০ পিস সেলাই করেন। ৮ ঘণ্টায় কত পিস?',
          }),
          quiz(
            'You see a wrong seam on a piece that came to you. What do you do?',
            ['Show it to the line chief before you sew on', 'Sew on: it wasn’t you', 'Throw it away'],
            { at: 2, bn: 'আপনার কাছে আসা পিসে ভুল সেলাই দেখলেন। কী করবেন?' },
          ),
        ],
      },
    ],
    criteria: [
      {
        t: 'Sewing',
        anchors: [
          'Crooked seams, or too slow',
          'Clean seams at the usual pace',
          'Clean and fast on several machines',
        ],
      },
      'Reliability',
    ],
    settings: { aiPolicy: 'none' },
  },
  {
    id: 'line-chief',
    name: 'Line chief',
    fn: 'Production',
    blurb: 'Leads a sewing line to its target, with its quality and its people in good order.',
    words: 'supervisor, line man, floor in-charge, production, garments, লাইন চিফ, সুপারভাইজার, উৎপাদন',
    about: `
You lead a line of 30 to 35 people. In the morning you balance it for the style, during the day you clear what holds it up, and in the evening you report pieces, faults and the plan for tomorrow.

You train new operators, keep the line safe, and talk to people as you would want to be talked to. Nobody shouts here.

You'll need three years on a sewing floor, one of them leading others, and simple sums in your head.`,
    form: [
      cv,
      howMany('For how many years have you led a line?', {
        bn: 'কত বছর লাইন চালিয়েছেন?',
        rules: [{ when: '<1', flag: true, reason: 'Has led a line for under a year' }],
      }),
      {
        kind: 'multi',
        label: 'Which products has your line made?',
        options: ['T-shirts', 'Polo shirts', 'Sweatshirts', 'Trousers', 'Jackets'],
      },
      expectedPay,
    ],
    steps: [
      {
        t: 'Running a line',
        minutes: 12,
        passMark: 50,
        blocks: [
          sum(
            'A style takes 12 minutes of sewing. 30 people work 8 hours at 60% efficiency. How many pieces is that?',
            720,
            { near: 5, bn: 'এক পিসে সেলাই লাগে ১২ মিনিট। ৩০ জন ৮ ঘণ্টা কাজ করেন, দক্ষতা ৬০%। কত পিস হবে?' },
          ),
          scenario(
            'Pieces pile up before one operator. What do you do first?',
            [
              'Look at her work and her machine, then move somebody to help',
              'Tell her to hurry',
              'Send the pieces to the next line',
            ],
            { at: 1, bn: 'একজন অপারেটরের সামনে কাজ জমে যাচ্ছে। প্রথমে কী করবেন?' },
          ),
          scenario(
            'An operator says that she feels dizzy. What do you do?',
            [
              'Have her sit down, call the medical room, and cover her place',
              'Ask her to finish the bundle first',
              'Send her home alone',
            ],
            { bn: 'একজন অপারেটর বললেন তাঁর মাথা ঘুরছে। কী করবেন?' },
          ),
          sum('Of 650 pieces 26 had faults. What is that in per cent?', 4, {
            bn: '৬৫০ পিসের মধ্যে ২৬টিতে ত্রুটি। শতকরা কত?',
          }),
        ],
      },
      {
        t: 'In your own words',
        blocks: [
          voice(
            'Tell us how you brought a slow line back to its target. Speak Bangla.',
            'Names the cause, what changed and the numbers; gives others their share.',
            { bn: 'পিছিয়ে পড়া একটি লাইনকে কীভাবে টার্গেটে ফিরিয়েছেন, বলুন।' },
          ),
        ],
      },
    ],
    criteria: [
      {
        t: 'Leading people',
        anchors: ['Shouts, or looks away', 'Clear and fair', 'People learn from them and stay'],
      },
      'Problem solving',
      'Role skills',
    ],
  },
  {
    id: 'quality-inspector',
    name: 'Quality inspector',
    fn: 'Production',
    blurb: 'Finds faults before the buyer does, and says where they come from.',
    words: 'QC, QA, quality control, quality assurance, checker, কোয়ালিটি, মান নিয়ন্ত্রণ',
    about: `
You check pieces on the line and before packing, against the buyer's sheet. You sort out what isn't right, write down which fault it was, and show the line where it began.

You'll need sharp eyes, a measuring tape that you trust and the courage to stop a line.

Two years in garments quality are best; we also teach careful people who come from sewing.`,
    form: [
      cv,
      howMany('For how many years have you checked quality?'),
      must('Can you read measurement sheets in inches and centimetres?', "Can't read measurement sheets"),
      expectedPay,
    ],
    steps: [
      {
        t: 'Checking',
        minutes: 10,
        passMark: 60,
        blocks: [
          sum(
            'A chest must measure 54 cm, with 1 cm more or less allowed. What is the smallest that passes, in centimetres?',
            53,
          ),
          sum('You check 125 pieces of a lot. 5 fail. What is that in per cent?', 4),
          quiz(
            'Which fault is critical?',
            ['A broken needle in a seam', 'A loose thread', 'A slightly crooked label'],
            { at: 2 },
          ),
          scenario(
            'The line chief says: “Pass these, the truck is waiting.” What do you do?',
            [
              'Show him the fault, and ask the quality manager to decide now',
              'Pass them this once',
              'Refuse and say nothing more',
            ],
            { at: 1 },
          ),
        ],
      },
      {
        t: 'In writing',
        blocks: [
          written(
            'In one line every tenth shirt has a skipped stitch at the hem. What do you check, in which order?',
            'From the most likely on: thread, needle, tension, operator, fabric; checks again after each.',
          ),
        ],
      },
    ],
    criteria: ['Role skills', 'Reliability', 'Communication'],
  },
  {
    id: 'merchandiser',
    name: 'Merchandiser',
    fn: 'Operations',
    blurb: 'Takes an order from the first sample to the ship, with every date kept.',
    words: 'merchandising, buying house, buyer, garments, sourcing, মার্চেন্ডাইজার, বায়িং হাউস',
    about: `
You are the link between the buyer and our floor. You price the style, order fabric and trims, follow samples through approval and keep the calendar that everybody works by. When something slips, the buyer hears it from you first, with a way out.

You'll need two years in merchandising, good written English and a calm head in the last week before shipping.`,
    form: [
      cv,
      howMany('For how many years have you worked as a merchandiser?', {
        rules: [{ when: '<1', reason: 'No year in merchandising yet' }],
      }),
      { kind: 'text', label: 'Which buyers have you worked with?', required: false },
      choose('How well do you write English?', ['Simple sentences', 'Well', 'Very well']),
      expectedPay,
    ],
    steps: [
      {
        t: 'Costs and dates',
        minutes: 15,
        passMark: 60,
        blocks: [
          sum(
            'A T-shirt takes 0.2 kg of fabric at $6 a kilo, $0.25 of trims and $0.60 to make. What does it cost, in dollars?',
            2.05,
            { near: 0.01 },
          ),
          sum(
            'You order fabric for 10,000 pieces at 0.2 kg each, with 5% more for waste. How many kilos?',
            2100,
          ),
          quiz(
            'Fabric takes 30 days, sewing 20, finishing 5. The ship leaves on 30 June. By when must the fabric be ordered at the latest?',
            ['6 May', '25 May', '10 June'],
            { at: 1 },
          ),
          scenario('The dye lot came out a shade too dark, ten days before shipping. What do you do first?', [
            'Send the buyer a swatch and photos today, with two ways out and what each does to the date',
            'Hope that nobody sees it',
            'Order new fabric and say nothing',
          ]),
        ],
      },
      {
        t: 'An e-mail',
        blocks: [
          written(
            'Write to a buyer that their order ships four days late because a colour wasn’t approved in time.',
            'Facts before blame; new date; what you do to win time back; good English.',
          ),
        ],
      },
    ],
    criteria: ['Communication', 'Problem solving', 'Reliability', 'Role skills'],
  },
])
