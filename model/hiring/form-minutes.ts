/** How long an applicant needs for a form with so many questions. */
export const formMinutes = (questions: number) => Math.max(2, Math.round(questions * 0.4))
