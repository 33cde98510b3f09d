/**
 * Builds the link to one person's statement of a month.
 */
export const statementLink = (month: string, person: string) =>
  `incentives.statement?month=${month}&name=${person}`
