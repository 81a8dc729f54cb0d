import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { onShare } from '@/ui/share/share';

import { CertifiedCarPage } from './CertifiedCarPage';
import { NonUsedAudiConsultingModal } from './NonUsedAudiConsultingModal';

/** Leaves the page a moment to show that its button was pressed. */
const OPENING_DELAY = 300;

/** One certified used car, with its consultation over it. */
export default function NonUsedAudiDetailScreen() {
  const { id } = useRouteParams<'NonUsedAudiDetail'>();
  const [carId, setCarId] = useState<number | string>();
  const [isConsulting, setConsulting] = useState(false);
  const opening = useRef<ReturnType<typeof setTimeout>>(undefined);

  useEffect(() => () => clearTimeout(opening.current), []);

  function consult(nextCarId: number | string | undefined): void {
    setCarId(nextCarId);
    clearTimeout(opening.current);
    opening.current = setTimeout(() => setConsulting(true), OPENING_DELAY);
  }

  return (
    <View style={styles.screen}>
      <CertifiedCarPage
        path={`/detail/${id}`}
        targets={{
          share: ({ shareUrl }) => {
            if (shareUrl) void onShare({ url: shareUrl, title: '무주행 아우디' });
          },
          consulting: (message) => consult(message.carId),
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
