import { inpatientApi, type WardRound } from '@/core/api/endpoints/inpatient';
import { useAuthStore } from '@/core/session/authStore';
import { fullNameOf } from '@/core/session/sessionUser';
import { useAction } from '@/ui/sending/useAction';
import { useAttempt } from '@/ui/sending/useAttempt';
import { timesIn, withoutSent } from '@/ui/sending/useDraft';

import type { Chart } from '../admission/useChart';
import { type AdmissionNote, notesBy } from './note';
import {
  type Author,
  BLANK_TEXTS,
  centralAssessmentRequest,
  faultOfRound,
  ROUND_FORMS,
  type RoundFormat,
  type RoundTexts,
  wardRoundRequest,
} from './round';
import type { Composer } from './useComposer';

/** Sends what the composer holds: one note or round at a time. */
export function usePosting({ hospitalId, admissionId, isWritable, reads, reloadAfter }: Chart, composer: Composer) {
  const { format, texts, setTexts, adopted } = composer;
  const user = useAuthStore((session) => session.user);
  const author: Author = { name: user?.name || fullNameOf(user?.profile), role: user?.role };
  const { run, busy } = useAction({ exclusive: true, thing: `round ${admissionId}` });

  /** What was sent is emptied whether or not its author is still there. */
  const forget = (sent: Partial<RoundTexts>) => setTexts((now) => withoutSent(now, sent, BLANK_TEXTS));
  const own = notesBy(user, reads.notes.data);
  // Apart: a note that is answered says nothing about the round before it.
  const noteTry = useAttempt(
    `note ${admissionId}`,
    ({ note = '' }: Partial<RoundTexts>) =>
      timesIn(
        own?.map(({ body }) => body),
        note,
      ),
    forget,
  );
  const roundTry = useAttempt(
    `rounding ${admissionId}`,
    (sent: Partial<RoundTexts>) => own?.filter((entry) => tells(entry, sent)).length,
    forget,
  );
  const refresh = () => reloadAfter(noteTry, roundTry);
  const sendTexts =
    (attempt: typeof noteTry, names: readonly (keyof RoundTexts)[], send: () => Promise<unknown>) => async () => {
      const sent = Object.fromEntries(names.map((name) => [name, texts[name]]));
      await attempt.send(sent, send);
      forget(sent);
      // What a brief has left in another form would stand in the next round as if it were of that day.
      if (attempt === roundTry) forget(adopted);
    };
  const note = texts.note.trim();
  const postNote = () =>
    run(
      'note',
      sendTexts(noteTry, ['note'], () => inpatientApi.addNote(hospitalId, admissionId, note)),
      {
        check: () =>
          (!note && 'Write a note first') || (!isWritable && 'Notes are not writable for the current admission scope'),
        ok: 'Note added',
        fail: 'Could not add note',
        refresh,
      },
    );

  const check = () =>
    isWritable ? faultOfRound(format, texts) : 'Rounding is not writable for the current admission scope';

  const postWardRound = (form: WardRound['noteFormat']) => {
    const round = wardRoundRequest(form, texts, author);
    const send = () => inpatientApi.addRounding(hospitalId, admissionId, round);
    return run('round', sendTexts(roundTry, inputsOf(form), send), {
      check,
      ok: 'Doctor round recorded',
      fail: 'Could not record doctor round',
      refresh,
    });
  };

  const postCentralReview = () => {
    const review = centralAssessmentRequest(texts, author);
    const send = () => inpatientApi.submitCentralReview(hospitalId, admissionId, review);
    return run('review', sendTexts(roundTry, inputsOf('central_review'), send), {
      check,
      ok: 'Central Specialist Tele-Assessment recorded',
      fail: 'Could not record Central Review',
      refresh,
    });
  };

  const postRound = () => (format === 'central_review' ? postCentralReview() : postWardRound(format));
  return { author, isPosting: busy(), postNote, postRound };
}

const inputsOf = (format: RoundFormat) =>
  [...ROUND_FORMS[format].inputs.map(([name]) => name), 'ordersPlaced'] as const;

/** A round shows some of its texts as one, and no orders. A note in the same words has no plan. */
function tells(
  { body, findings, plan, recommendations }: AdmissionNote,
  { ordersPlaced, ...sent }: Partial<RoundTexts>,
) {
  const shown = [body, findings, plan, recommendations].join('\n');
  return !!(plan || recommendations) && Object.values(sent).every((typed) => shown.includes(typed.trim()));
}
