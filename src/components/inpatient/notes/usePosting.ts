import { inpatientApi, type WardRound } from '@/core/api/endpoints/inpatient';
import { useAuthStore } from '@/core/session/authStore';
import { fullNameOf } from '@/core/session/sessionUser';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';
import { useArrived } from '@/ui/useArrived';

import type { Chart } from '../admission/useChart';
import {
  type Author,
  BLANK_TEXTS,
  centralAssessmentRequest,
  faultOfRound,
  type RoundTexts,
  SAME_PLAN,
  wardRoundRequest,
} from './round';
import type { Composer } from './useComposer';

/** Sends what the composer holds: one note or round at a time. */
export function usePosting({ hospitalId, admissionId, isWritable, notes, reload }: Chart, composer: Composer) {
  const { format, texts, set, setTexts } = composer;
  const user = useAuthStore((session) => session.user);
  const author: Author = { name: user?.name || fullNameOf(user?.profile), role: user?.role };
  const { run, busy } = useAction({ exclusive: true, thing: `round ${admissionId}` });

  /** What was sent is emptied whether or not its author is still there. */
  const sendThen = (send: () => Promise<unknown>, rest: Partial<RoundTexts>) => async () => {
    await send();
    setTexts({ ...BLANK_TEXTS, ...rest });
  };
  const bodies = notes.map(({ body }) => body);
  const attempt = useArrived(`note ${admissionId}`, bodies, (text) => texts.note.trim() === text && set('note', ''));
  const note = texts.note.trim();
  const postNote = () =>
    run(
      'note',
      sendThen(() => attempt(note, () => inpatientApi.addNote(hospitalId, admissionId, note)), { ...texts, note: '' }),
      {
        check: () =>
          (!note && 'Write a note first') || (!isWritable && 'Notes are not writable for the current admission scope'),
        ok: 'Note added',
        fail: 'Could not add note',
        refresh: reload,
      },
    );

  const check = () =>
    isWritable ? faultOfRound(format, texts) : 'Rounding is not writable for the current admission scope';

  const postWardRound = (form: WardRound['noteFormat']) => {
    const round = wardRoundRequest(form, texts, author);
    const send = () => inpatientApi.addRounding(hospitalId, admissionId, round);
    return run('round', sendThen(send, { signature: texts.signature }), {
      check,
      ok: 'Doctor round recorded',
      fail: 'Could not record doctor round',
      refresh: reload,
    });
  };

  const postCentralReview = () => {
    const review = centralAssessmentRequest(texts, author);
    const send = () => inpatientApi.submitCentralReview(hospitalId, admissionId, review);
    return run('review', sendThen(send, { ...texts, assessment: '', plan: '', ordersPlaced: '' }), {
      check,
      ok: 'Central Specialist Tele-Assessment recorded',
      fail: 'Could not record Central Review',
      refresh: reload,
    });
  };

  const postRound = () => {
    if (format === 'central_review') return postCentralReview();
    if (format !== 'free_text' || check() || texts.plan.trim()) return postWardRound(format);
    set('plan', SAME_PLAN);
    toast.info('The plan was blank: check what stands there now, then record the round.');
  };
  return { author, isPosting: busy(), postNote, postRound };
}
