/*
 * Supplies the tours for the setup, waiting, access and Discover-off screens and for the
 * calculators. The first four are fixed data; the calculator tours come from one function that
 * fills two texts into a shared frame of four steps. ComplianceSetupGate picks between the setup
 * and the waiting tour by whether the viewer may do the setup.
 */
import type { TourSpec } from '../ui/tours'

/**
 * The 'at' keys equal the tour marks in SetupQuestionnaire and follow the form from top to bottom.
 * Renaming or moving a section there means doing the same here.
 */
export const SETUP_TOUR: TourSpec = {
  title: 'Set up Compliance',
  steps: [
    {
      at: 'su-kind',
      title: 'What kind of business',
      body: 'Pick the legal form and the income year.',
      result: 'Only the filings that fit are added.',
    },
    {
      at: 'su-tax',
      title: 'VAT and tax numbers',
      body: 'Say whether you are registered for VAT, and how often you file. BIN and e-TIN are optional.',
      result: 'VAT returns get the right dates.',
    },
    {
      at: 'su-pays',
      title: 'Who the business pays',
      body: 'Switch on what applies: salaries, rent, suppliers.',
      result: 'The matching tax filings switch on.',
    },
    {
      at: 'su-from',
      title: 'Start tracking from',
      body: 'Deadlines from this date on are added, nothing earlier.',
      result: 'Pick today and nothing shows late on day one.',
    },
    {
      at: 'su-save',
      title: 'Set up Compliance',
      body: 'Nothing is added until you press it. You can change your answers later in Tools › Company details.',
      result: 'The calendar fills with what applies to you.',
    },
  ],
}

/**
 * Without an 'at', as the screen it belongs to shows a page header and nothing to fill in.
 */
export const WAITING_TOUR: TourSpec = {
  title: 'Compliance',
  steps: [
    {
      title: "Compliance isn't set up yet",
      body: 'An owner answers a few questions about the company first.',
      result: 'Then your filings and deadlines show here.',
    },
  ],
}

/**
 * Starts with a step that has no 'at': it explains that an owner grants access to each person,
 * which the list and the asking step then build on.
 */
export const ACCESS_TOUR: TourSpec = {
  title: 'Your access',
  steps: [
    {
      title: 'Access is per person',
      body: 'An owner switches Compliance on for each person and picks what they can do.',
      result: 'This page shows what you have.',
    },
    {
      at: 'my-list',
      title: 'Your access',
      body: 'Each permission, one per row, and whether you have it.',
      result: 'Only an owner can change it.',
    },
    {
      at: 'my-ask',
      title: 'Ask for more',
      body: 'Tap Ask for it, say why, and send.',
      result: 'The owners get an email and decide.',
    },
  ],
}

export const NO_DISCOVER_TOUR: TourSpec = {
  title: 'Discover',
  steps: [
    {
      title: 'Discover is off for you',
      body: 'Discover is where Claude suggests filings, grants and law changes for the company.',
      result: 'Ask an owner to switch it on in Roles and access.',
    },
  ],
}

/**
 * The two texts need different forms. The inputs land inside a sentence, after a colon and before
 * a full stop, so they are a lower-case list without an end mark. The answer is a whole body by
 * itself and brings its own capital and full stop.
 */
const calcTour = (inputs: string, answer: string): TourSpec => ({
  title: 'Calculator',
  steps: [
    {
      at: 'calc-in',
      title: 'Your numbers',
      body: `Change any of them: ${inputs}. Pick from the dropdowns where there's a choice.`,
      result: 'The answer below updates as you type.',
    },
    { at: 'calc-out', title: 'The answer', body: answer, result: 'The (i) explains the rules behind it.' },
    {
      at: 'calc-go',
      title: 'Do it for real',
      body: 'Go to the monthly salary sheet to make it official.',
      result: 'TDS is suggested there the same way.',
    },
    {
      at: 'calc-note',
      title: 'Before you act',
      body: 'What else the law asks of you here.',
      result: 'Check unusual cases with your adviser.',
    },
  ],
})

/**
 * Built once when the module loads, so a calculator gets the same tour object on every render.
 */
export const CALCULATOR_TOURS = {
  salary: calcTour(
    'monthly gross, months paid, bonuses, savings and the threshold',
    'Tax for the year, what to deduct from each payment, and take-home pay.',
  ),
  supplier: calcTour(
    "what you're paying for and the invoice amount",
    'The TDS and VAT to hold back, what to pay the supplier, and the total cost.',
  ),
  customer: calcTour(
    'your price, the VAT rate and who the customer is',
    'The invoice total, what they may withhold, and the cash you receive.',
  ),
  late: calcTour(
    'which filing, how late and how much',
    'An estimate of the penalty, so you can see what waiting costs.',
  ),
}
