import { useRoute } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { SIGN_UP_FIRST, SIGN_UP_SECOND } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { BackButton } from '@/ui/buttons/BackButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10, hitSlop5 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';

import { HeaderStyles } from './HeaderStyles';
import { useGoBack } from './useGoBack';

const { Container, HeaderLeftWrapper, ArrowIcon, CloseIcon, Title, HeaderRightWrapper, Text } = HeaderStyles;

const BACK_EVENTS: Record<string, { airbridge: string; action: string } | undefined> = {
  [SIGN_UP_FIRST]: { airbridge: 'signup_page1_back_click', action: '회원가입 1페이지 뒤로가기 클릭' },
  [SIGN_UP_SECOND]: { airbridge: 'signup_page2_back_click', action: '회원가입 2페이지 뒤로가기 클릭' },
};

export type ScreenHeaderProps = {
  /** A close image in place of the back arrow. */
  isClose?: boolean;
  isBorderBottom?: boolean;
  /** May be URI-encoded. */
  title?: string;
  /** Takes the title's place. */
  children?: ReactNode;
  rightButtonText?: string;
  rightButtonColor?: string;
  /** An indicator after the text. */
  rightButtonIcon?: boolean;
  /** A feature's own control, between the text button and the icon buttons. */
  rightComponent?: ReactNode;
  rightButtonShare?: boolean;
  rightButtonWrite?: boolean;
  /** In place of going back. */
  handleLeftClick?: () => void;
  /** The action of every button on the right. */
  handleRightClick?: () => void;
  isLeftDisabled?: boolean;
  /** Runs instead of everything else while the left control is disabled. */
  handleDisabledLeftClick?: () => void;
};

/** The header of ordinary screens. */
export function ScreenHeader({
  isClose,
  isBorderBottom,
  title = '',
  children,
  rightButtonText,
  rightButtonColor = Colors.base.grey500,
  rightButtonIcon,
  rightComponent,
  rightButtonShare,
  rightButtonWrite,
  handleLeftClick,
  handleRightClick,
  isLeftDisabled,
  handleDisabledLeftClick,
}: ScreenHeaderProps) {
  const { name, params } = useRoute();
  const goBack = useGoBack();

  function pressLeft(): void {
    if (isLeftDisabled) {
      handleDisabledLeftClick?.();
      return;
    }
    const event = BACK_EVENTS[name];
    if (event) {
      const { from } = (params ?? {}) as { from?: string };
      logAction(event.airbridge, event.action, { from });
    }
    (handleLeftClick ?? goBack)();
  }

  const isRightWide = !!rightButtonText || !!rightComponent || (rightButtonShare && rightButtonWrite);
  return (
    <Container isBorderBottom={isBorderBottom}>
      {children ?? (
        <Title accessibilityRole={title ? 'header' : undefined} style={isRightWide && styles.narrowTitle}>
          {decodeTitle(title)}
        </Title>
      )}
      <HeaderLeftWrapper>
        <BackButton
          {...(isClose && { 'aria-label': '닫기' })}
          activeOpacity={1}
          hitSlop={hitSlop5}
          onPress={pressLeft}
          style={styles.leftControl}
        >
          {isClose ? <CloseIcon /> : <ArrowIcon />}
        </BackButton>
      </HeaderLeftWrapper>
      <HeaderRightWrapper>
        {!!rightButtonText && (
          <EventButton hitSlop={hitSlop10} onPress={handleRightClick}>
            <Text color={rightButtonColor}>{rightButtonText}</Text>
          </EventButton>
        )}
        {rightButtonIcon && (
          // Screen readers have the text beside it.
          <Pressable accessible={false} tabIndex={-1} onPress={handleRightClick} style={styles.indicator}>
            <Icon name="arrow_right" size={16} />
          </Pressable>
        )}
        {rightComponent}
        {rightButtonShare && <IconButton icon="share" label="공유하기" onPress={handleRightClick} />}
        {rightButtonWrite && <IconButton icon="write" label="글쓰기" onPress={handleRightClick} />}
      </HeaderRightWrapper>
    </Container>
  );
}

type IconButtonProps = { icon: 'share' | 'write'; label: string; onPress?: () => void };

function IconButton({ icon, label, onPress }: IconButtonProps) {
  return (
    <EventButton aria-label={label} hitSlop={hitSlop10} onPress={onPress} style={styles.iconButton}>
      <Icon name={icon} />
    </EventButton>
  );
}

function decodeTitle(title: string): string {
  try {
    return decodeURIComponent(title);
  } catch {
    return title; // A per cent sign of its own, as in "50% 할인".
  }
}

const styles = StyleSheet.create({
  leftControl: { width: 52, height: 52 },
  narrowTitle: { paddingHorizontal: 84 },
  indicator: { marginLeft: 10 },
  iconButton: { marginLeft: 12 },
});
