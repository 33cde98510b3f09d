import { callWhenText } from '../../../../model/hiring/call-times'

interface InterviewFacts {
  /** how they are greeted */
  first: string
  job: string
  company: string
  link: string
  /** on Dhaka's clock, or empty */
  at: string
  me: string
  /** they were invited before */
  isUpdate: boolean
  /** nobody is to learn who they are, so they can't answer by mail */
  blind: boolean
}

type Facts = Pick<InterviewFacts, 'at' | 'link'>

/** The email that is suggested with an interview's facts. */
export function interviewEmail({ first, job, company, link, at, me, isUpdate, blind }: InterviewFacts) {
  const what = `${job} at ${company}`
  return {
    subject: `${isUpdate ? 'Updated interview details' : 'Interview invitation'}: ${what}`,
    body: [
      `Hi ${first},`,
      isUpdate
        ? `Here are the updated details for your interview for ${what}.`
        : `Thank you for applying for ${what}. We'd like to meet you for a short interview to get to know you better.`,
      factLines({ at, link }).join('\n'),
      `Please join a few minutes early, from a quiet place with a good connection. If the time doesn't suit you, ${blind ? 'ask for another one on the page of your application' : 'just reply to this email'}.`,
      `Best regards,\n${me}\n${company}`,
    ].join('\n\n'),
  }
}

const factLines = ({ at, link }: Facts) => [
  `When: ${inviteTimeText(at) || "we'll confirm the time with you soon"}`,
  `Join here: ${link.trim() || '[meeting link]'}`,
]

/** Their own text, with the time and the link as they are `now`: nobody comes on the day that was planned first. */
export function withNewFacts(text: string, before: Facts, now: Facts) {
  const lines = factLines(now)
  return factLines(before).reduce((all, line, at) => all.replace(line, () => lines[at] ?? ''), text)
}

export const inviteTimeText = (at: string) => at && `${callWhenText(at)} (Dhaka time)`
