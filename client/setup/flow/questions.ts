/*
 * Holds the words and the form for the setup questions, by section and then by step id. Which
 * questions are asked, and in what order, comes from the steps in the setup state: setupRows maps
 * those, and questionOf looks up the matching entry here when a card is drawn. QuestionCard then
 * puts the words around Body and hands it the means to answer. So moving an entry within this
 * table doesn't move it in the flow, and an entry whose id matches no step isn't shown there.
 */
import type { ComponentType } from 'react'
import type { SetupSectionId } from '../../../model/setup/setup'
import { Contact } from '../basics/contact'
import { Identity } from '../basics/identity'
import { TaxNumbers } from '../basics/tax-numbers'
import { Work } from '../basics/work'
import { Advisers } from '../compliance/advisers'
import { Registrations } from '../compliance/registrations'
import { Stand } from '../compliance/stand'
import { Track } from '../compliance/track'
import { VatReturns } from '../compliance/vat-returns'
import { Checklist } from '../documents/checklist'
import { Drop } from '../documents/drop'
import { ShelfAccess } from '../documents/shelf-access'
import { VexoReading } from '../documents/vexo-reading'
import { Books } from '../money/books'
import { Accountant, BankStatements, OpenInvoices } from '../money/next-steps'
import { Opening } from '../money/opening'
import { Places } from '../money/places'
import { Start } from '../money/start'
import { VatSupply } from '../money/vat-supply'
import type { StepProps } from './step-props'

/**
 * The fixed side of a question. What changes, such as its answer and saved data, stays in the
 * SetupRow, so these entries can be shared by all companies.
 */
interface Question {
  /** its name among the others */
  title: string
  /**
   * The heading of the card. It gets the focus when the flow moves on, so it should make sense
   * when heard on its own.
   */
  q: string
  /**
   * Stands right below the heading for every question, so it can't be left out; without unlocks,
   * by contrast, the card drops its "Sets up" strip.
   */
  why: string
  /** what the answer sets up */
  unlocks?: string[]
  /**
   * A component and not a ready element, because the card renders it with props known only then:
   * state, busy, answer and the row's data as saved. The form has to call answer itself, as the
   * card has no button of its own. Drop, for one, sends 'done' or 'later' from its foot.
   */
  Body: ComponentType<StepProps>
}

/**
 * The outer Record makes the compiler ask for every section, but the inner keys are plain strings:
 * a misspelt step id compiles and shows up only when that question is drawn. An id needs to be
 * unique within its section alone: 'tax' stands under both basics and money, which is why keyOf
 * joins section and id. Some ids, such as 'start', 'books', 'ai' and 'checklist', are also read by
 * name in facts.ts, so a rename has to reach there and the steps as well.
 */
export const SETUP_QUESTIONS: Record<SetupSectionId, Record<string, Question>> = {
  basics: {
    identity: {
      title: 'Who you are',
      q: "What's the company called, and what kind is it?",
      why: 'Your name goes on letters, invoices and filings. The kind of business decides which laws apply.',
      unlocks: ['Letterhead', 'Companies Act filings'],
      Body: Identity,
    },
    tax: {
      title: 'Tax numbers',
      q: 'Which tax numbers does it have?',
      why: "So VAT and income tax deadlines are right from day one. Missing one? Leave it empty: we'll remind you.",
      unlocks: ['VAT returns', 'Tax reminders'],
      Body: TaxNumbers,
    },
    contact: {
      title: 'Contact',
      q: 'Where can people reach the company?',
      why: 'Printed on your letters and documents.',
      unlocks: ['Letterhead'],
      Body: Contact,
    },
    work: {
      title: 'What you do',
      q: 'What does the company sell, and whom does it pay?',
      why: 'Picks the accounts your books start with, and the taxes you deduct when you pay people.',
      unlocks: ['Chart of accounts', 'Withholding tax'],
      Body: Work,
    },
  },
  money: {
    start: {
      title: "How you're starting",
      q: 'How would you like to start your books?',
      why: "We'll pick the easiest way to get your balances right.",
      Body: Start,
    },
    books: {
      title: 'When the books start',
      q: 'When should your books start?',
      why: 'Everything before this day is one opening figure; everything after is recorded entry by entry. You can still change it until setup is final.',
      unlocks: ['Chart of accounts', 'Periods', 'Cash box'],
      Body: Books,
    },
    places: {
      title: 'Where money is kept',
      q: 'Where does the company keep its money?',
      why: 'Each bank account, wallet and cash box gets its own book, so balances always match the statement.',
      unlocks: ['Bank books', 'Statement checks'],
      Body: Places,
    },
    opening: {
      title: 'Opening money',
      q: 'What did each place hold when the books start?',
      why: 'Your starting cash, so every later balance is right.',
      unlocks: ['Opening balances'],
      Body: Opening,
    },
    tax: {
      title: 'VAT set-up',
      q: 'How is VAT worked out for you?',
      why: 'VAT and withholding are worked out on every entry, with the right rate and register.',
      unlocks: ['VAT book', 'Mushak registers'],
      Body: VatSupply,
    },
    invoices: {
      title: 'Open invoices',
      q: 'Anyone owe you, or you owe, on the start day?',
      why: 'So you can collect and pay them here, and your totals match.',
      Body: OpenInvoices,
    },
    statements: {
      title: 'Bank statements',
      q: 'Bring in your bank statements',
      why: 'Bank lines become entries you approve, and statements prove every balance.',
      Body: BankStatements,
    },
    accountant: {
      title: 'Your accountant',
      q: 'Will your accountant work here with you?',
      why: 'They can check the opening, tick tax rules and finish setup with you.',
      Body: Accountant,
    },
  },
  compliance: {
    registrations: {
      title: 'Registrations held',
      q: 'Which licences does the company hold?',
      why: "We'll remind you before each one expires.",
      unlocks: ['Renewal reminders'],
      Body: Registrations,
    },
    stand: {
      title: 'Where you stand',
      q: 'What has the company already filed?',
      why: "So we only show what's really due, and help you catch up on anything missed.",
      unlocks: ['Catch-up list'],
      Body: Stand,
    },
    vat: {
      title: 'VAT returns',
      q: 'How often do you file VAT returns?',
      why: 'Your VAT return dates.',
      unlocks: ['VAT return deadlines'],
      Body: VatReturns,
    },
    advisers: {
      title: 'Advisers',
      q: 'Who helps the company with audit and tax?',
      why: 'The right person gets each reminder.',
      Body: Advisers,
    },
    track: {
      title: 'Start tracking',
      q: 'From when should we track deadlines?',
      why: 'Deadlines from this day on are added; nothing earlier shows late.',
      unlocks: ['Compliance calendar', 'Tasks'],
      Body: Track,
    },
  },
  documents: {
    ai: {
      title: 'Vexo reading',
      q: 'May Vexo read your uploads to sort them?',
      why: 'Vexo names, files and reads your papers; you approve every change.',
      unlocks: ['Smart sorting'],
      Body: VexoReading,
    },
    drop: {
      title: 'Drop what you have',
      q: 'Drop in what you have',
      why: "Upload once; we sort it onto the right shelf and tell you what's missing.",
      unlocks: ['Shelves', "Money's papers"],
      Body: Drop,
    },
    checklist: {
      title: 'Company file',
      q: 'Which of these papers does the company have?',
      why: 'Banks, auditors and tax officers ask for these. Keep them in one place.',
      unlocks: ['Company file', 'Expiry reminders'],
      Body: Checklist,
    },
    access: {
      title: 'Who sees what',
      q: 'Who should see each shelf?',
      why: 'Sensitive papers stay with the right people.',
      Body: ShelfAccess,
    },
  },
}

/**
 * Takes any object with a section and an id, so a whole SetupRow will do: money with 'tax' finds
 * "VAT set-up", basics with 'tax' finds "Tax numbers". The cast promises that the entry exists.
 * For an id without one the result is undefined, and QuestionCard would throw as it takes the
 * fields out, so a new step needs its entry here first.
 */
export const questionOf = ({ section, id }: { section: SetupSectionId; id: string }) =>
  SETUP_QUESTIONS[section][id] as Question
