import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { useAuthStore } from '@/core/session/authStore';
import { fullNameOf } from '@/core/session/sessionUser';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';

import type { Chart } from '../admission/useChart';
import { type Author, centralAssessmentRequest, faultOfRound, SAME_PLAN, wardRoundRequest } from './round';
import type { Composer } from './useComposer';

/** Sends what the composer holds: one note or round at a time. */
export function usePosting({ hospitalId, admissionId, isWritable, reload }: Chart, composer: Composer) {
  const { format, texts, set, reset } = composer;
  const user = useAuthStore((session) => session.user);
  const author: Author = { name: user?.name || fullNameOf(user?.profile), role: user?.role };
  const { run, busy } = useAction({ exclusive: true });

  const postNote = () =>
    run('note', () => inpatientApi.addNote(hospitalId, admissionId, texts.note.trim()), {
      check: () =>
        (!texts.note.trim() && 'Write a note first') ||
        (!isWritable && 'Notes are not writable for the current admission scope'),
      ok: 'Note added',
      fail: 'Could not add note',
      then: () => set('note', ''),
      refresh: reload,
    });

  const check = () =>
    isWritable ? faultOfRound(format, texts) : 'Rounding is not writable for the current admission scope';

  const postWardRound = () =>
    run('round', () => inpatientApi.addRounding(hospitalId, admissionId, wardRoundRequest(format, texts, author)), {
      check,
      ok: 'Doctor round recorded',
      fail: 'Could not record doctor round',
      then: () => reset({ signature: texts.signature }),
      refresh: reload,
    });

  const postCentralReview = () =>
    run(
      'review',
      () => inpatientApi.submitCentralReview(hospitalId, admissionId, centralAssessmentRequest(texts, author)),
      {
        check,
        ok: 'Central Specialist Tele-Assessment recorded',
        fail: 'Could not record Central Review',
        then: () => reset({ ...texts, assessment: '', plan: '', ordersPlaced: '' }),
        refresh: reload,
      },
    );

  const postRound = () => {
    if (format === 'central_review') return postCentralReview();
    if (format !== 'free_text' || check() || texts.plan.trim()) return postWardRound();
    set('plan', SAME_PLAN);
    toast.info('The plan was blank: check what stands there now, then record the round.');
  };
  return { author, isPosting: busy(), postNote, postRound };
}
