import { pickNumber } from '@/components/queue/earnings';
import { fieldsOf } from '@/core/base/readers';
import { countOf } from '@/core/rules/answers';

export type DoctorAnalytics = ReturnType<typeof readAnalytics>;

/** A doctor's last 30 days. Servers have named the same figure in several ways; one that isn't there is null. */
export function readAnalytics(answer: unknown) {
  const { volume, outcomes, responseTime, rating, slaAdherence, duration } = fieldsOf(answer);
  return {
    figures: {
      consultations: pickNumber(volume, 'total') ?? pickNumber(answer, 'totalConsultations', 'total'),
      completionRate: pickNumber(outcomes, 'completionRate') ?? pickNumber(answer, 'completionRate'),
      responseMinutes:
        pickNumber(responseTime, 'averageMinutes', 'avg', 'average') ?? pickNumber(answer, 'avgResponseMinutes'),
      rating: pickNumber(rating, 'average') ?? pickNumber(answer, 'averageRating', 'rating'),
      noShowRate: pickNumber(outcomes, 'noShowRate'),
      onTrackRate: pickNumber(slaAdherence, 'onTrackRate', 'adherenceRate'),
      consultMinutes: pickNumber(duration, 'completedAvgMinutes', 'avgMinutes'),
    },
    measured: pickNumber(duration, 'completedSampleSize', 'sampleSize'),
    bars: Object.entries(fieldsOf(fieldsOf(volume).byType)).map(([type, count]) => ({
      label: type.slice(0, 6),
      value: countOf(count),
    })),
  };
}
