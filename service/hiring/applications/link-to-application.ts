/** The page of an application, as notices lead there: they go with whoever is erased. */
export const linkToApplication = (id: string) => `hiring.candidate?id=${id}`
