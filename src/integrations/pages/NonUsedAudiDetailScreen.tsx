import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { toPathSegment } from '@/core/api/urlParts';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useTimers } from '@/core/useTimers';
import { onShare } from '@/ui/share/share';

import { CertifiedCarPage } from './CertifiedCarPage';
import { NonUsedAudiConsultingModal } from './NonUsedAudiConsultingModal';

/** Milliseconds from the press of the consultation button until the modal covers the page. */
const OPENING_DELAY = 300;

/**
 * Shows one certified used Audi in a hosted page, which can open a consultation form. "Non-used" is the translation of
 * "무주행": a used car without mileage.
 */
export default function NonUsedAudiDetailScreen() {
  const { id } = useRouteParams<'NonUsedAudiDetail'>();
  const [carId, setCarId] = useState<number | string>();
  const [isConsulting, setConsulting] = useState(false);
  const timers = useTimers({ opening: OPENING_DELAY });

  function openConsultation(nextCarId: number | string | undefined): void {
    setCarId(nextCarId);
    timers.set('opening', () => setConsulting(true));
  }

  return (
    <View style={styles.screen}>
      <CertifiedCarPage
        path={`/detail/${toPathSegment(id)}`}
        targets={{
          share: ({ shareUrl }) => {
            if (shareUrl) void onShare({ url: shareUrl, title: '무주행 아우디' });
          },
          consulting: (message) => openConsultation(message.carId),
        }}
      />
      <NonUsedAudiConsultingModal
        carId={carId}
        isShow={isConsulting}
        handleClose={() => setConsulting(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
