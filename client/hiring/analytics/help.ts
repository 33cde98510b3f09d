/** What the figures of each section count, how to read them, and what good looks like. */
export const ANALYTICS_HELP = {
  funnel:
    "Applicants who started in this period, followed to today. Each stage counts only people who reached every stage before it; someone approved without passing the steps counts as past them. A big drop after Started means the process is too long or a block is hard on phones; after Views, the job page isn't persuading (salary, requirements). Aim to finish 6 in 10 who start.",
  interviews:
    "Live calls for applicants who started in this period: invited, confirmed (said yes), came, and passed (the panel said yes, or they were approved). No-shows by source show which channels bring people who don't turn up; a short gap between the invite and the call, and a reminder, cut no-shows.",
  sources:
    'Count by the link they came from. Judge a source by who it brings that passes and joins, not by volume; grey out anything under 20 sent applications. Cost needs the spend entered on the link.',
  speed:
    'Median days, so a few slow cases don\'t skew it; "slowest quarter" is the day count only the slowest 1 in 4 go past. A third of applicants assume they\'ve been ignored after a week of silence: aim for a first review within 3 working days.',
  steps:
    "Completion: of those who opened the step, how many finished. Pass rate: of those, how many reached its pass mark. A step everyone passes isn't screening; one few finish is losing people.",
  scores:
    "How auto scores spread, with the pass mark marked. Dots compare each applicant's auto score with the reviewers' score: if they don't line up, the quiz may be testing something the job doesn't need.",
  reviewers:
    "Disagreement: how far, on average, a reviewer's score sits from colleagues scoring the same applicants (points out of 100). Above 15 means reviewers read the scoring guide differently: agree together what each score means.",
  applicants:
    'Most applicants apply on Android phones on mobile data. If one device finishes far less, test the steps on it. The day-and-hour map says when to post and boost.',
  fairness:
    "Approval rate by the optional gender question: no group's rate should be below 80% of the top group's rate. Shown only from 20 sent applications, because small numbers mislead. Good practice.",
  quality:
    'Hires followed into onboarding: ready to work alone (the onboarding checkpoint), finished the joining plan, and still here after probation. This is what a source or a score is really worth. Bands show whether higher scores, overall and in each step, lead to better hires; reviewers, whose yeses turn into hires who last.',
} as const
