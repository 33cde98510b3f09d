/*
 * Holds the words of the guided tours through the salary pages as plain data, with no logic and
 * with imports that are only types. One tour is for people to whom Salary is closed; the others
 * sit in a record keyed by view, so a page can look up its tour by the view it shows. Steps are
 * kept in arrays, each tying a place on the page, named by `at`, to a title, what to do there and,
 * in `result`, what comes of it. The texts describe behaviour that lives in other code, so the two
 * have to change together.
 */
import type { TourSpec } from '../../ui/tours'
import type { SalaryView } from './salary-home'

/** for whom Salary is closed */
export const NO_ACCESS_TOUR: TourSpec = {
  title: 'Salary',
  steps: [
    {
      at: 'sal-ask',
      title: 'Salary needs its own access',
      body: 'Pay and TDS are private, so only people with “Salary” can open this.',
      result: 'The owners get your request.',
    },
  ],
}

/**
 * The `Record` over `SalaryView` makes the compiler ask for a tour for each view, so a view added
 * to that type fails the type check until it has its steps here. The empty string is a key like
 * the others: looking up `''` finds the tour that starts at `sal-month`. Some lines retell rules
 * of the sheet. That TDS follows the suggestion until somebody types their own is the `auto` flag
 * of a working line, which `typedInto` turns off once the field is `tax`; if that rule changes,
 * the step at `sal-rows` has to change too.
 */
export const SALARY_TOURS: Record<SalaryView, TourSpec> = {
  '': {
    title: 'Salary',
    steps: [
      {
        at: 'sal-month',
        title: "This month's salary",
        body: "Check each person's pay and TDS, save the month, then make the eTDS files.",
        result: 'One file per person, ready to upload in eTDS.',
      },
      {
        at: 'sal-people',
        title: 'People',
        body: 'Set each person up once: TIN, usual pay, bank, email. Open someone for their documents.',
        result: 'Every new month fills itself in from these.',
      },
      {
        at: 'sal-brand',
        title: 'Signatures and seal',
        body: 'Who signs pay slips and certificates, their signatures and the company seal.',
        result: 'Every pay document is printed with them.',
      },
      {
        at: 'sal-slips',
        title: 'Email pay slips',
        body: 'Send everyone their slip for the saved month in one go.',
        result: 'Each person gets their own PDF.',
      },
    ],
  },
  month: {
    title: 'Salary month',
    steps: [
      {
        at: 'sal-pick',
        title: 'Pick the month',
        body: 'Use the arrows or the menu to move between months.',
        result: "Unsaved changes? You're asked first.",
      },
      {
        at: 'sal-steps',
        title: 'Step by step',
        body: 'Check and save the pay, have it approved, make the eTDS files, then upload each one in eTDS.',
        result: "The step you're on is highlighted.",
      },
      {
        at: 'sal-tabs',
        title: 'Pay and eTDS files',
        body: "Pay is this month's sheet. eTDS files has a download for each person once the month is saved.",
        result: 'One file per person, ready for eTDS.',
      },
      {
        at: 'sal-rows',
        title: 'Each person',
        body: "Tap someone to change this month's pay or TDS. TDS follows the suggestion until you type your own.",
        result: 'Rows needing a fix are marked in red.',
      },
      {
        at: 'sal-more',
        title: 'Add or paste',
        body: 'Add someone for this month, or paste rows straight from Excel.',
        result: 'A row whose TIN or name is already here is replaced.',
      },
      {
        at: 'sal-save',
        title: 'Save and make the files',
        body: 'Save keeps the month. The other button also makes one eTDS file per person.',
        result: 'Copies go to Documents.',
      },
      {
        at: 'sal-etds',
        title: 'Download each file',
        body: 'Download one file per person and upload it in eTDS › Salary TDS for this month.',
        result: 'Someone with no TDS is declared at ৳0.',
      },
    ],
  },
  people: {
    title: 'Salary people',
    steps: [
      {
        at: 'ppl-list',
        title: 'Everyone you pay',
        body: "Each person's TIN, usual monthly pay and whether they're in eTDS. Tap someone to open their profile.",
        result: 'Their pay slip and eTDS files are there.',
      },
      {
        at: 'ppl-add',
        title: 'Add someone',
        body: "Pick a teammate so requests reach them in the app, or add someone who isn't on the team.",
        result: 'New months include them from then on.',
      },
      {
        at: 'ppl-more',
        title: 'Paste or copy a month',
        body: "Paste people from an Excel salary sheet, or make a saved month everyone's usual pay.",
        result: 'Profiles update in one go.',
      },
      {
        at: 'ppl-save',
        title: 'Save profiles',
        body: 'Changes wait here until you save. Rows needing a fix are marked in red.',
        result: 'An unsaved month refills from them.',
      },
    ],
  },
  brand: {
    title: 'Signatures and seal',
    steps: [
      {
        at: 'brand-signers',
        title: 'Who signs',
        body: 'The first signs certificates and checks pay slips; the second authorises pay slips.',
        result: 'Their names go on every pay document.',
      },
      {
        at: 'brand-save',
        title: 'Save signers',
        body: 'Names and roles save with this button. Images save as soon as you upload them.',
        result: 'New pay documents use them straight away.',
      },
      {
        at: 'brand-images',
        title: 'Signatures and seal',
        body: 'Upload each signature and the company seal as a PNG or JPG.',
        result: 'They go on pay slips and certificates.',
      },
    ],
  },
}
