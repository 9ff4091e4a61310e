import type { PracticeMe } from '@/components/shell/access/practiceMe';
import { practiceOnboardingApi, type PracticeFee } from '@/core/api/endpoints/practiceSetup';
import { wholeNaira } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/Input';
import { useAction } from '@/ui/useAction';
import { useFields } from '@/ui/useFields';

import { StepCard } from './StepCard';
import type { OnDone } from './steps';

export function ProfileStep({ me, onSaved }: { me: PracticeMe; onSaved: OnDone }) {
  const { name = '', specialty = '', slug = '' } = me.onboarding.draft;
  const { fields, bind, set } = useFields({ name, specialty, slug, fee: '' });
  const { run, busy } = useAction();

  const save = () => {
    const draft = {
      name: fields.name.trim(),
      specialty: fields.specialty.trim() || null,
      slug: fields.slug.trim().toLowerCase() || undefined,
      feeSchedule: fields.fee ? [videoFee(Number(fields.fee))] : undefined,
    };
    void run('save', () => practiceOnboardingApi.saveDraft(draft), {
      check: () => draft.name.length < 3 && 'Give your practice a name',
      fail: 'We could not save your practice profile',
      then: onSaved,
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
        value={fields.slug}
        onChangeText={(typed) => set('slug', typed.replace(/[^a-z\d-]/gi, '').toLowerCase())}
      />
      <Input
        label="Video consultation fee (₦)"
        helperText="₦0 is allowed."
        keyboardType="number-pad"
        value={fields.fee}
        onChangeText={(typed) => set('fee', wholeNaira(typed))}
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
