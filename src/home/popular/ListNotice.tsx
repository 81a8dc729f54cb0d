/*
 * Provides the texts that stand in for a list of popular cars: one for an empty list, and one for
 * a list that is still loading or has failed.
 */
import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { Typography } from '@/ui/text/Typography';

/** A text that replaces the list of popular cars, for example because there are none. */
export function CarListNotice({ text = '인기 차량이 없습니다.' }: { text?: string }) {
  return (
    <Typography.P14 color={Colors.base.grey600} style={styles.notice}>
      {text}
    </Typography.P14>
  );
}

/**
 * Callers supply the error state and the retry function in `query`.
 */
export const CarsLoadingOrFailure = ({ query }: Pick<ComponentProps<typeof LoadingOrFailure>, 'query'>) => (
  <LoadingOrFailure
    query={query}
    failureText="인기 차량을 불러오지 못했습니다."
    placeholder={<CarListNotice text="차량을 조회중입니다." />}
  />
);

const styles = StyleSheet.create({ notice: { marginVertical: 36, textAlign: 'center' } });
