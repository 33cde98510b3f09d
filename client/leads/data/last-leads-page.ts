/** The page of Leads that somebody saw last, apart from the one on which they tell of a call. */
export const lastLeadsPage = { page: '' }
