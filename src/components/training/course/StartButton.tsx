import { useNetworkState } from '@/core/data/useNetworkState';
import { OFFLINE_ASSESSMENT_MESSAGE } from '@/core/rules/training/academy';
import { Button, type ButtonProps } from '@/ui/Button';
import { Caption } from '@/ui/Caption';

/** Starts a quiz or the exam, or says why that has to wait. */
export const StartButton = (button: ButtonProps) =>
  useNetworkState().online ? <Button size="sm" {...button} /> : <Caption text={OFFLINE_ASSESSMENT_MESSAGE} />;
