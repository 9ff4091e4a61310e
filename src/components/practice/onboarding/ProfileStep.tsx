import { practiceOnboardingApi, type PracticeFee } from '@/core/api/endpoints/practiceSetup';
import { NOT_WHOLE_NAIRA, readNaira, UNREADABLE, valueOf } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { useRecordFields } from '@/ui/sending/useRecordFields';

import { StepCard } from './StepCard';
import type { SavedStepProps } from './steps';

export function ProfileStep({ me, onSaved, refresh }: SavedStepProps) {
  const { name = '', specialty = '', slug = '' } = me.onboarding.draft;
  const { fields, bind, reset } = useRecordFields({ name, specialty, slug, fee: '' }, 'practice profile');
  const { run, busy } = useAction();

  const save = () => {
    const fee = readNaira(fields.fee);
    const price = valueOf(fee);
    const draft = {
      name: fields.name.trim(),
      specialty: fields.specialty.trim() || null,
      slug: fields.slug.trim().toLowerCase() || undefined,
      feeSchedule: price === undefined ? undefined : [videoFee(price)],
    };
    void run('save', () => practiceOnboardingApi.saveDraft(draft).then(reset), {
      check: () => (draft.name.length < 3 ? 'Give your practice a name' : fee === UNREADABLE && NOT_WHOLE_NAIRA),
      fail: 'We could not save your practice profile',
      then: onSaved,
      refresh,
    });
  };

  return (
    <StepCard
      title="Your practice and fees"
      description="This is what patients see on your practice page, and what they are charged. You can add more consultation types later."
    >
      <Input label="Practice name" {...bind('name')} />
      <Input label="Specialty (optional)" {...bind('specialty')} />
      <Input
        label="Your practice link"
        helperText="Leave blank and we will suggest one. It cannot be changed once your practice is live."
        autoCapitalize="none"
        autoCorrect={false}
        {...bind('slug', (typed) => typed.replace(/[^a-z\d-]/gi, '').toLowerCase())}
      />
      <Input
        label="Video consultation fee (₦)"
        helperText="₦0 is allowed."
        keyboardType="number-pad"
        {...bind('fee')}
      />
      <Button label="Save and continue" loading={busy()} onPress={save} />
    </StepCard>
  );
}

const videoFee = (price: number): PracticeFee => ({
  serviceCode: 'practice_video',
  label: 'Video consultation',
  mode: 'video',
  price,
  currency: 'NGN',
  active: true,
});
