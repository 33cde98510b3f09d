/*
 * Edits the basic facts of a course: kind, title, summary, team and job role. Each field shows the
 * value on the builder's course and sends a new one straight to change, so no draft is held here.
 * Both selects add the course's stored value to their options when it isn't on the list, so that
 * an older choice still shows.
 */
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { Tabs } from '../../ui/tabs'
import { COURSE_AUDIENCES, EVERYONE, trackLabel } from '../choices'
import type { CourseBuilder } from './use-course-builder'

/** What the course is called, what it's for and for whom. */
export function CourseTitleCard({ builder: { course, change } }: { builder: CourseBuilder }) {
  const { kind, title, summary, track, jobId = '' } = course
  const isEvaluation = kind === 'evaluation'
  const jobs = useTrainingJobs(course)
  // EVERYONE is stored for any team but shown as '', and '' is turned back into EVERYONE on the
  // way out. If the list has Sales, a stored "sales" selects Sales; a track that isn't listed goes
  // in front as an option of its own.
  return (
    <section data-tour="cb-course" className="grid gap-3">
      <Tabs
        label="Course or evaluation"
        tabs={KINDS}
        value={kind}
        onChange={id => change({ kind: id === 'evaluation' ? id : 'course' })}
      />
      <FormInput
        aria-label="Title"
        placeholder={isEvaluation ? 'Name the evaluation' : 'Name the course'}
        maxLength={120}
        value={title}
        onChange={text => change({ title: text })}
        className="font-semibold"
      />
      <FormTextArea
        rows={2}
        aria-label="What it's for"
        placeholder="What it's for, in one line"
        maxLength={400}
        value={summary}
        onChange={text => change({ summary: text })}
      />
      <Field label="Team it's for">
        <FormSelect
          placeholder="Any team"
          value={track === EVERYONE ? '' : (teamOf(track) ?? track)}
          options={
            teamOf(track) || track === EVERYONE
              ? COURSE_AUDIENCES
              : [[track, trackLabel(track)], ...COURSE_AUDIENCES]
          }
          onChange={team => change({ track: team || EVERYONE })}
        />
      </Field>
      <Field
        label="Job role it's for"
        hint={
          jobId
            ? 'Printed on its certificate as the role.'
            : 'Pick a team, a job role from Hiring, both, or neither for everyone.'
        }
      >
        <FormSelect
          placeholder="Any role"
          value={jobId}
          options={jobs.map(({ id, label }) => [id, label] as const)}
          onChange={id => {
            // An id that matches no job, such as '' for any role, leaves job undefined, which
            // clears id and title together. The title is saved beside the id so the role can still
            // be named once the job has left the list.
            const job = jobs.find(one => one.id === id)
            change({ jobId: job?.id, jobTitle: job?.title })
          }}
        />
      </Field>
    </section>
  )
}

/**
 * The ids are the values stored as the course's kind. The tab handler stores 'course' for whatever
 * isn't 'evaluation'.
 */
const KINDS = [
  { id: 'course', label: 'Course' },
  { id: 'evaluation', label: 'Evaluation' },
]
/**
 * Ignores case and returns the team as the list spells it, or undefined when it isn't there.
 */
const teamOf = (track: string) => COURSE_AUDIENCES.find(team => team.toLowerCase() === track.toLowerCase())

/** The hiring jobs, and the course's own where it isn't among them any more. */
function useTrainingJobs({ jobId, jobTitle }: CourseBuilder['course']) {
  const { data } = useLoaded(() => rpc('training.jobs'), [], { live: false, seenAs: 'training.jobs' })
  // Only drafts and closed jobs show their status: a closed Driver reads "Driver (closed)". The
  // plain title is kept apart from the label, as it is what gets saved on the course.
  const jobs = (data?.jobs ?? []).map(({ id, title, status }) => ({
    ...{ id, title },
    label: status === 'draft' || status === 'closed' ? `${title || 'Untitled'} (${status})` : title,
  }))
  // The length of the list doesn't matter here: while it is still loading it is empty, so the
  // course's own job is added at once and the select can show it. A job already listed isn't added
  // twice.
  if (!jobId || jobs.some(({ id }) => id === jobId)) return jobs
  return [{ id: jobId, title: jobTitle ?? '', label: jobTitle || 'A job no longer in Hiring' }, ...jobs]
}
