/*
 * Builds the list of fields a letter can fill in by itself, each with a key, a label, its group
 * and a sample value. A curried helper fixes the group first, so each row names only what differs.
 * letterLibrary hands the list out as it stands, and the letters test takes its keys as the known
 * ones: a built-in template that uses a key found neither here nor among its own asks fails there.
 */
import type { LetterField } from '../../model/letters/letter'

/**
 * The outer call returns a maker bound to one group: group('Person')('pid', 'Staff ID',
 * 'EMP-0012') gives a field whose group is 'Person'.
 */
const group =
  (group: string) =>
  (key: string, label: string, sample: string): LetterField => ({ key, label, group, sample })
const person = group('Person')
const wording = group('Wording')
const company = group('Company')
const letter = group('Letter')
/**
 * The sample amounts in this group belong together: 42,500 + 21,250 + 4,250 + 2,500 + 14,500 make
 * the gross 85,000, so change them together.
 */
const hidden = group('Private')

/** What every letter can say without anybody typing it. */
export const LETTER_FIELDS: LetterField[] = [
  person('name', 'Full name', 'Nusrat Jahan'),
  person('firstName', 'First name', 'Nusrat'),
  person('pid', 'Staff ID', 'EMP-0012'),
  person('designation', 'Job title', 'Senior Executive'),
  person('department', 'Team', 'Operations'),
  person('joinDate', 'Joined on', '5 January 2025'),
  person('probationEnd', 'Probation ends', '4 July 2025'),
  person('manager', 'Reports to', 'Tanvir Hasan'),
  person('hours', 'Working hours', 'Sun–Thu 9:00–18:00, 1h break, 40h a week'),
  person('employmentType', 'Employment type', 'permanent, full-time'),
  wording('he', 'He or she', 'she'),
  wording('him', 'Him or her', 'her'),
  wording('his', 'His or her', 'her'),
  wording('himself', 'Himself or herself', 'herself'),
  company('company', 'Company', 'Padma Garments'),
  company('legalName', 'Legal name', 'Padma Garments Limited'),
  company('companyAddress', 'Company address', 'House 12, Road 5, Dhanmondi, Dhaka 1205'),
  company('companyPhone', 'Company phone', '+880 1711 000000'),
  company('companyEmail', 'Company email', 'hello@example.com'),
  letter('today', "The letter's date", '3 March 2026'),
  letter('ref', 'Reference number', 'PADMA/NOC/2026/001'),
  hidden('grossSalary', 'Gross salary', 'BDT 85,000'),
  hidden('grossSalaryWords', 'Gross salary in words', 'Taka Eighty-Five Thousand only'),
  hidden('basicSalary', 'Basic salary', 'BDT 42,500'),
  hidden('houseRent', 'House rent', 'BDT 21,250'),
  hidden('medicalAllowance', 'Medical allowance', 'BDT 4,250'),
  hidden('conveyance', 'Conveyance', 'BDT 2,500'),
  hidden('otherAllowance', 'Other allowances', 'BDT 14,500'),
  hidden('spouseName', "Husband's or wife's name", 'Rafiq Ahmed'),
  hidden('passport', 'Passport number', 'A01234567'),
  hidden('nid', 'NID number', '1234567890'),
]
