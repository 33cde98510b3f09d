/*
 * Fills a sample company with people, in steps that write at the moment things would have
 * happened. Each write gets a `call` from `inside` for a given time, and goes through `addPerson`
 * or the records from there. The later steps look up staff by email, so they count on the people
 * of the first step being there: a missing one turns into an empty id.
 */
import { bdMoment } from '../../model/dates'
import type { ChangeCall } from '../kernel/call'
import type { SampleStep } from '../kernel/sample'
import { addPerson } from './add-person'
import { Departments } from './departments'
import { changeLockedFile, sealed } from './locked-file'
import { People } from './people'
import { SAMPLE_PEOPLE } from './sample-people'

/**
 * The function for departments that aren't named like one. A department without an entry keeps its
 * own name: “Stores” becomes “Operations”, while “Sales” stays “Sales”.
 */
const FUNCTION_OF: Record<string, string> = {
  Management: 'Administration',
  Quality: 'Production',
  Merchandising: 'Operations',
  Stores: 'Operations',
}
const DAY = 86_400_000

/** Who left since the company is here. */
const GONE = [
  ['Sohel Rana', 'Sewing operator', 'Production', '2019-04-07', '2026-07-30'],
  ['Parul Begum', 'Merchandiser', 'Operations', '2022-02-06', '2026-10-15'],
  ['Jubayer Alam', 'Sales executive', 'Sales', '2023-05-14', '2026-11-19'],
] as const

export const sample: SampleStep[] = [
  {
    key: 'people',
    // A manager is looked up while the person is written, so they must stand earlier in the list
    // or have a record already; otherwise `managerId` stays empty. 04:00 UTC is ten in the morning
    // in Dhaka.
    run({ inside }) {
      for (const person of SAMPLE_PEOPLE)
        inside(`${person.joined}T04:00:00Z`, call => {
          const { name, email, title, dept, manager, role, gender, joined } = person
          const details = {
            jobTitle: title,
            function: FUNCTION_OF[dept] ?? dept,
            departmentIds: [departmentCalled(call, dept)],
            managerId: call.records(People).first({ email: `${manager}@padma.example` })?.id ?? '',
            employmentType: 'Full-time',
            payBasis: 'Monthly salary',
            startDate: joined,
            gender: gender === 'f' ? 'Female' : 'Male',
          }
          // Whoever has a record with this email already is changed instead of added twice. Their
          // name, email and role aren't in `details`, so this passes none of them on.
          const founder = call.records(People).first({ email })
          if (founder) call.records(People).change(founder.id, details)
          else addPerson(call, { name, email, role, ...details })
        })
    },
  },
  {
    key: 'people.gone',
    // The email is made of the first name in lower case, so two leavers with the same first name
    // would get the same one. They are written as “Left” from the start, at 10:00 UTC on their
    // last day.
    run({ inside }) {
      for (const [name, jobTitle, work, startDate, lastDay] of GONE)
        inside(`${lastDay}T10:00:00Z`, call =>
          addPerson(call, {
            name,
            email: `${name.split(' ')[0]?.toLowerCase()}@padma.example`,
            role: 'member',
            signIn: false,
            status: 'Left',
            jobTitle,
            function: work,
            startDate,
            lastDay,
          }),
        )
    },
  },
  {
    key: 'people.joined-here',
    // Dates are compared as text: “2026-06-01” is greater than “2026-06” because it is longer, so
    // the whole of June counts, and “2026-05-31” doesn't.
    run({ inside }) {
      for (const { name, email, joined } of SAMPLE_PEOPLE.filter(({ joined }) => joined > '2026-06'))
        inside(`${joined}T04:00:00Z`, call => {
          const [id, head] = [email, 'farhana@padma.example'].map(
            address => call.modules.members.byEmail(call, address)?.id ?? '',
          ) as [string, string]
          const signedAt = bdMoment(call.now)
          call.records(People).change(id, {
            joining: {
              invitedBy: head,
              invitedAt: signedAt,
              consentAt: signedAt,
              agreementSignedAt: signedAt,
              agreementSignedAs: `${name} · code verified`,
              submittedAt: signedAt,
              approvedBy: head,
              approvedAt: signedAt,
            },
          })
          call.tell('person.joined', { person: id })
        })
    },
  },
  {
    key: 'people.coming-and-going',
    async run({ inside, call, now }) {
      const daysAgo = (days: number) => new Date(now.getTime() - days * DAY)
      const [invitedAt, submittedAt] = [6, 2].map(days => bdMoment(daysAgo(days)))
      // Two days ago is also `submittedAt`, so what is written here bears the time at which the
      // second joiner handed in their details.
      inside(daysAgo(2), joining => {
        const invitedBy = joining.modules.members.byEmail(joining, 'farhana@padma.example')?.id ?? ''
        const joiner = { role: 'member', signIn: false, managerId: invitedBy } as const
        addPerson(joining, {
          ...joiner,
          name: 'Mehedi Hasan',
          email: 'mehedi@mail.example',
          jobTitle: 'Sales executive',
          function: 'Sales',
          status: 'Invited',
          joining: { invitedBy, invitedAt: submittedAt },
        })
        // The id is kept because the locked file below can be filled only once the person exists.
        const { id } = addPerson(joining, {
          ...joiner,
          name: 'Sadia Afrin',
          email: 'sadia@mail.example',
          jobTitle: 'Quality inspector',
          function: 'Production',
          presentAddress: 'House 7, Road 2, Sector 4, Uttara, Dhaka 1230',
          emergency: [{ name: 'Rehana Begum', relation: 'Mother', phone: '01712000411' }],
          references: [{ name: 'Kazi Anwar', relation: 'Former manager', phone: '01712000412' }],
          status: 'Submitted',
          joining: {
            invitedBy,
            invitedAt,
            consentAt: invitedAt,
            agreementSignedAt: submittedAt,
            agreementSignedAs: 'Sadia Afrin · code verified',
            submittedAt,
          },
        })
        const payout = {
          method: 'mfs',
          mfsProvider: 'bKash',
          mfsNumber: '01712000413',
          accountName: 'Sadia Afrin',
        }
        // The payout is sealed as one piece of JSON, with the bank fields present but empty
        // because the money goes to a mobile wallet.
        changeLockedFile(joining, id, {
          ...sealed(joining, { legalName: 'Sadia Afrin', dateOfBirth: '1998-04-17', nid: '1998269254321' }),
          payout: joining.seal(
            JSON.stringify({ bank: '', branch: '', routing: '', accountNumber: '', ...payout }),
          ),
        })
      })
      // Goes through the method by its name, as a member of staff a day ago, instead of writing
      // records directly. It is awaited so that the step doesn't end before the request is made.
      await call('tahmina@padma.example', daysAgo(1), 'people.payout.request', '', {
        method: 'bank',
        bank: 'Shapla Bank',
        branch: 'Gazipur',
        routing: '',
        accountNumber: '1503204412345',
        accountName: 'Tahmina Begum',
        mfsProvider: '',
        mfsNumber: '',
      })
    },
  },
]

/**
 * The first person of a department creates it, without a head; those who follow find it by the
 * same name.
 */
function departmentCalled(call: ChangeCall, name: string) {
  const departments = call.records(Departments)
  return (departments.first({ name }) ?? departments.add({ name, headId: '' })).id
}
