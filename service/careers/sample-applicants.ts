/** Who applied at the sample company, and what became of it. */
interface SampleApplicant {
  name: string
  /** days ago on which they began */
  ago: number
  /**
   * Joins the applicant to a link: one is made for each different word in a job's list, and the
   * applicant is then looked up by it.
   */
  source: string
  /** what they wrote, and how many of the questions they got right */
  years: string
  /**
   * Counted anew in each test: with 3, the first three questions are answered right and the rest
   * wrong. Above 3 they also write the good text.
   */
  right: number
  /**
   * Says how far the applicant gets. With "form" they stop before the form is saved, with "test"
   * after starting the first test, and with "new" they send it and nobody decides. The others are
   * withdrawn or decided on.
   */
  outcome: string
  /** what each reviewer gave them, for all lines of the rubric */
  scores: number[]
}

/**
 * The columns are name, days ago, source, years, right answers, outcome and scores. The place of a
 * row counts too: it sets the hour at which they applied, so a new row in the middle shifts those
 * below it.
 */
const MERCHANDISERS = `
Nafisa Rahman    | 26 | linkedin | 5 | 4 | approved  | 5 5
Tareq Aziz       | 24 | facebook | 3 | 3 | review    | 4 3
Sumaiya Haque    | 21 | linkedin | 6 | 4 | review    | 5 4
Arman Chowdhury  | 20 | bdjobs   | 0 | 2 | rejected  | 2
Ishrat Jahan     | 17 | facebook | 2 | 3 | withdrawn |
Ashikur Rahman   | 15 | bdjobs   | 4 | 3 | held      | 4
Farzana Kabir    | 12 | linkedin | 3 | 4 | review    | 3 5
Rezaul Karim     | 9  | bdjobs   | 1 | 1 | rejected  |
Tania Sultana    | 6  | facebook | 2 | 3 | new       | 4
Shakil Ahmed     | 5  | facebook | 0 | 2 | new       |
Mou Dutta        | 3  | linkedin | 7 | 4 | new       |
Asif Iqbal       | 2  | bdjobs   | 3 | 2 | new       |
Lamia Chowdhury  | 1  | facebook | 2 | 4 | new       |
Rifat Hossain    | 1  | facebook | 2 | 0 | test      |
Jannat Ara       | 0  | facebook | 1 | 0 | form      |
`

/**
 * This job has one reviewer, so a row has one score at most; a second one would be given in the
 * manager's name.
 */
const OPERATORS = `
Rahima Khatun    | 25 | facebook | 4 | 3 | approved  | 5
Shefali Begum    | 23 | facebook | 2 | 3 | rejected  | 3
Nasima Akter     | 19 | referral | 6 | 3 | review    | 5
Kohinoor Begum   | 14 | facebook | 0 | 1 | rejected  |
Asma Khatun      | 8  | referral | 3 | 2 | new       |
Beauty Rani      | 7  | facebook | 1 | 2 | new       |
Halima Begum     | 4  | facebook | 5 | 3 | new       |
Ruma Akter       | 2  | facebook | 0 | 2 | new       |
Sathi Khatun     | 1  | referral | 2 | 0 | form      |
`

const ACCOUNTANTS = `
Saiful Bari      | 22 | bdjobs   | 6 | 5 | review    | 5
Momtaz Begum     | 18 | linkedin | 2 | 3 | review    | 3
Kawsar Mahmud    | 13 | bdjobs   | 4 | 4 | new       | 4
Dipa Sarkar      | 9  | linkedin | 3 | 5 | new       |
Golam Mostafa    | 5  | bdjobs   | 8 | 2 | new       |
Nusrat Sharmin   | 2  | bdjobs   | 1 | 4 | new       |
`

/**
 * The outer trim takes off the line breaks at both ends, which would otherwise be read as
 * applicants without a name.
 */
const read = (rows: string): SampleApplicant[] =>
  rows
    .trim()
    .split('\n')
    .map(row => {
      // The cells go by position, so a column can't be left out, only left empty. Years stay text,
      // because they are typed into the form as an answer.
      const [name = '', ago, source = '', years = '', right, outcome = '', scores = ''] = row
        .split('|')
        .map(cell => cell.trim())
      // Splitting an empty cell gives one empty text, which would become a score of 0; the filter
      // drops it. "5 3" becomes 5 and 3.
      const given = scores.split(' ').filter(Boolean).map(Number)
      return { name, ago: Number(ago), source, years, right: Number(right), outcome, scores: given }
    })

interface SampleJob {
  /**
   * Has to be the id of a role in the library, or setting up the job throws.
   */
  role: string
  /**
   * First names in small letters. They serve twice: to find the person in the team, and as the
   * first part of the address they act under.
   */
  manager: string
  reviewers: string[]
  /**
   * The lowest and highest pay for a month. The lowest is also what the contract divides into
   * basic pay and rent.
   */
  salary: [number, number]
  isBlind?: true
  /** what those who did well write, and the others */
  written?: [good: string, weak: string]
  applicants: SampleApplicant[]
}

/**
 * The order of the reviewers matters, as the first score in a row is given by the first of them. A
 * job without written texts gets empty answers to its written questions.
 */
export const SAMPLE_JOBS: SampleJob[] = [
  {
    ...{ role: 'merchandiser', manager: 'ayesha', reviewers: ['imran', 'nadia'], salary: [45_000, 60_000] },
    written: [
      'Dear Ms Berg, style 2207 will leave Chattogram on 14 January, four days later than planned, because the navy was approved on the 20th. We sew in two shifts from tomorrow, so that the boxes still reach you within your delivery week. The new calendar is attached; please tell me today if any date doesn’t suit you.',
      'Dear buyer, your order is late because you did not approve the colour. Please be patient.',
    ],
    applicants: read(MERCHANDISERS),
  },
  {
    ...{ role: 'sewing-operator', manager: 'nusrat', reviewers: ['shirin'], salary: [17_000, 19_500] },
    applicants: read(OPERATORS),
  },
  {
    ...{ role: 'accounts-officer', manager: 'rafiqul', reviewers: ['sharmin'], salary: [30_000, 38_000] },
    isBlind: true,
    written: [
      'First I see whether nine divides the difference: 2,700 does, so I look for two digits that changed places. Then I tick off what the bank has and we don’t, such as its charges, and what we wrote and the bank hasn’t paid yet. What is left I look for day by day.',
      'I would check everything again and ask the bank.',
    ],
    applicants: read(ACCOUNTANTS),
  },
]
