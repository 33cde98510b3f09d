/** As the papers in Documents are called, before whose they are. */
export const PAY_DOCUMENTS = {
  slip: 'Pay slip',
  cert: 'Salary and tax certificate',
  emp: 'Employment and salary certificate',
}
