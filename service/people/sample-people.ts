/*
 * Holds the sample staff as a table in one text and turns it into a list of objects when the
 * module loads. Cells are read by their place in the row, so the columns must keep their order.
 * Addresses aren't in the table: they are made from first names, and the manager column points to
 * people by that same first part. Two people with the same first name would therefore share an
 * address and couldn't be told apart as managers.
 */
import type { Role } from '../../model/access'

/** The people of the sample company, a garment maker in Gazipur with an office in Dhaka. */
interface SamplePerson {
  name: string
  /**
   * Made by emailOf from the name, so renaming somebody changes it, and with it what the manager
   * cells of their reports must say.
   */
  email: string
  title: string
  dept: string
  /** first part of their manager's address */
  manager: string
  /**
   * Independent of who reports to whom: a 'member' can be named as somebody's manager, as one
   * senior merchandiser is.
   */
  role: Role
  gender: 'f' | 'm'
  /**
   * Year, month and day, kept as text and not checked here.
   */
  joined: string
}

/**
 * Name, title, department, manager, role, gender and first day, parted by bars. The spaces are
 * there only to line the columns up. An empty manager cell means nobody above, as in the first
 * row. Each manager stands above the people who report to them; keep it so when adding rows, in
 * case the list is worked through from the top.
 */
const ROWS = `
Ayesha Rahman     | Managing director     | Management     |          | owner   | f | 2016-02-14
Kamal Hossain     | Finance director      | Management     | ayesha   | owner   | m | 2016-02-14
Farhana Akter     | Head of people        | People         | ayesha   | admin   | f | 2018-06-03
Shafiqul Islam    | People officer        | People         | farhana  | admin   | m | 2021-09-12
Tahmina Begum     | Payroll officer       | People         | farhana  | member  | f | 2020-01-19
Tanvir Ahmed      | Production manager    | Production     | ayesha   | manager | m | 2017-03-05
Nusrat Jahan      | Sewing supervisor     | Production     | tanvir   | manager | f | 2018-11-11
Rubel Mia         | Cutting supervisor    | Production     | tanvir   | manager | m | 2019-02-17
Shirin Sultana    | Line leader           | Production     | nusrat   | member  | f | 2019-08-04
Jahanara Khatun   | Sewing operator       | Production     | nusrat   | member  | f | 2020-02-09
Moriom Akter      | Sewing operator       | Production     | nusrat   | member  | f | 2021-03-14
Sumi Rani Das     | Sewing operator       | Production     | nusrat   | member  | f | 2021-03-14
Hasina Banu       | Sewing operator       | Production     | nusrat   | member  | f | 2022-07-17
Rokeya Parvin     | Sewing operator       | Production     | nusrat   | member  | f | 2023-01-08
Babul Miah        | Cutter                | Production     | rubel    | member  | m | 2019-10-06
Shahin Alam       | Cutter                | Production     | rubel    | member  | m | 2022-05-15
Delwar Hossain    | Ironing operator      | Production     | rubel    | member  | m | 2023-09-03
Mizanur Rahman    | Maintenance engineer  | Production     | tanvir   | member  | m | 2018-04-22
Sabina Yasmin     | Quality manager       | Quality        | ayesha   | manager | f | 2017-09-10
Arif Chowdhury    | Quality inspector     | Quality        | sabina   | member  | m | 2020-11-01
Lipi Akter        | Quality inspector     | Quality        | sabina   | member  | f | 2022-02-20
Monir Hossain     | Quality inspector     | Quality        | sabina   | member  | m | 2026-07-05
Imran Khan        | Head of merchandising | Merchandising  | ayesha   | manager | m | 2017-01-15
Nadia Islam       | Senior merchandiser   | Merchandising  | imran    | member  | f | 2019-05-12
Rakib Hasan       | Merchandiser          | Merchandising  | imran    | member  | m | 2021-08-08
Priya Saha        | Merchandiser          | Merchandising  | imran    | member  | f | 2023-06-11
Sajid Karim       | Sample developer      | Merchandising  | nadia    | member  | m | 2024-09-01
Rafiqul Islam     | Accounts manager      | Finance        | kamal    | manager | m | 2018-01-07
Sharmin Nahar     | Accountant            | Finance        | rafiqul  | member  | f | 2020-08-16
Ashraf Uddin      | Accounts officer      | Finance        | rafiqul  | member  | m | 2022-10-02
Zubair Rahman     | Procurement officer   | Finance        | rafiqul  | member  | m | 2023-04-09
Mahmud Hasan      | Sales manager         | Sales          | ayesha   | manager | m | 2019-07-14
Tasnim Ferdous    | Sales executive       | Sales          | mahmud   | member  | f | 2021-11-21
Fahim Shahriar    | Sales executive       | Sales          | mahmud   | member  | m | 2023-02-12
Anika Tabassum    | Customer care         | Sales          | mahmud   | member  | f | 2026-11-01
Habibur Rahman    | Store manager         | Stores         | tanvir   | manager | m | 2017-12-03
Jamal Uddin       | Store keeper          | Stores         | habibur  | member  | m | 2020-06-21
Selina Akhter     | Store keeper          | Stores         | habibur  | member  | f | 2022-12-04
Ripon Chandra Roy | Driver                | Stores         | habibur  | member  | m | 2021-01-10
Salma Khatun      | Reception             | Management     | farhana  | member  | f | 2026-09-06
Adnan Siddiqui    | Outside auditor       | Finance        | kamal    | guest   | m | 2025-07-01
`

/**
 * The text begins and ends with a line break. Without this trim, each would become a row of its
 * own, a person with no name.
 */
export const SAMPLE_PEOPLE: SamplePerson[] = ROWS.trim()
  .split('\n')
  .map(row => {
    // Missing texts become '', but role and gender have no fallback and are cast below without a
    // check. Those two cells must be spelt exactly as their types list them, since a typing
    // mistake would pass the compiler.
    const [name = '', title = '', dept = '', manager = '', role, gender, joined = ''] = row
      .split('|')
      .map(cell => cell.trim())
    return {
      name,
      title,
      dept,
      manager,
      joined,
      email: emailOf(name),
      role: role as Role,
      gender: gender as 'f' | 'm',
    }
  })

/**
 * Takes the first word of the name in small letters, so "Sumi Rani Das" gives "sumi" before the @.
 * That is the form the manager cells have to use.
 */
function emailOf(name: string) {
  return `${name.split(' ')[0]?.toLowerCase()}@padma.example`
}
