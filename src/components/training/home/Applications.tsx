import { useState } from 'react';

import type { AcademyApplication } from '@/components/shell/access/academyLearner';
import { academyApi } from '@/core/api/endpoints/academy';
import { APPLICATION_STEPS, canWithdrawApplication, trainingStatusLabel } from '@/core/rules/training/academy';
import { formatDate } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/sending/useAction';

import { InlineError } from '../notices';
import { CourseHead } from './LearnerCards';

interface ApplicationsProps {
  applications: AcademyApplication[];
  refresh: () => Promise<void>;
  onWithdrawn: () => void;
}

export function Applications({ applications, refresh, onWithdrawn }: ApplicationsProps) {
  const [asked, ask] = useState<AcademyApplication>();
  const [failed, setFailed] = useState<{ id: string; message: string }>();
  const { run, busy } = useAction();

  const doWithdraw = (id: string) => {
    ask(undefined);
    setFailed(undefined);
    void run(id, () => academyApi.withdraw(id), {
      fail: 'We could not withdraw the application. Check your connection and try again.',
      say: (message) => setFailed({ id, message }),
      then: onWithdrawn,
      refresh,
    });
  };
  return (
    <Section title="Applications">
      {failed && <InlineError message={failed.message} onRetry={() => doWithdraw(failed.id)} />}
      {!applications.length && <Text muted>You have not applied yet.</Text>}
      {applications.map((application, place) => (
        <ApplicationCard
          key={application.applicationId || place}
          application={application}
          isWithdrawing={busy(application.applicationId)}
          onWithdraw={ask}
        />
      ))}
      {asked && (
        <ConfirmSheet
          visible
          title="Withdraw application?"
          text={`Withdraw the application for ${asked.learnerDisplayName ?? 'this learner'}? You can apply again later.`}
          verb="Withdraw"
          danger
          onConfirm={() => doWithdraw(asked.applicationId)}
          onClose={() => ask(undefined)}
        />
      )}
    </Section>
  );
}

interface ApplicationCardProps {
  application: AcademyApplication;
  isWithdrawing: boolean;
  onWithdraw: (application: AcademyApplication) => void;
}

function ApplicationCard({ application, isWithdrawing, onWithdraw }: ApplicationCardProps) {
  const { status = '', learnerDisplayName = '—', nominatedByName, createdAt, rejectionReason } = application;
  const step = APPLICATION_STEPS.indexOf(status) + 1;
  return (
    <Card gap="sm">
      <CourseHead {...application} />
      <Caption
        text={dots(
          `For ${learnerDisplayName}`,
          nominatedByName && `nominated by ${nominatedByName}`,
          `applied ${formatDate(createdAt) || '—'}`,
        )}
      />
      {step > 0 && (
        <Text>
          Step {step} of {APPLICATION_STEPS.length}: {trainingStatusLabel(status)}
        </Text>
      )}
      {status === 'rejected' && !!rejectionReason && <Text>Reason: {rejectionReason}</Text>}
      {canWithdrawApplication(application) && (
        <Button
          label="Withdraw application"
          variant="ghost"
          size="sm"
          loading={isWithdrawing}
          onPress={() => onWithdraw(application)}
        />
      )}
    </Card>
  );
}
