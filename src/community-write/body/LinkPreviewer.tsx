import { StyleSheet, View } from 'react-native';

import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors, colorTheme } from '@/core/theme';
import { handleLinkPreviewValueChangeAction } from '@/posts/editorSlice';
import { BareInput } from '@/posts/inputs/BareInput';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { useDebouncedState } from '@/posts/inputs/useDebouncedState';
import type { LinkEntry, LinkPreview } from '@/posts/mixedContent';
import { EventButton } from '@/ui/buttons/EventButton';
import { RemoveButton } from '@/ui/buttons/RemoveButton';
import { Icon } from '@/ui/icons/Icon';
import { Toast } from '@/ui/overlays/Toast';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { removeLink } from './removals';
import { loadLinkPreviewAction } from '../postWorkers';
import { findLinkAddress, INVALID_LINK_MESSAGE } from '../rules/linkAddress';

const HEIGHT = 66;
const HINT = '링크를 입력해주세요.';

type Props = {
  /** The key of the link in the store. */
  idx: number;
  link: LinkEntry;
  /** True if the link is between the texts of the post. It then needs no margin, because a text follows. */
  isNewEditor?: boolean;
};

/** A link in the editor: first an input for the address, and later a preview of the linked page. */
export const LinkPreviewer = ({ idx, link, isNewEditor }: Props) => (
  <View style={[styles.box, !isNewEditor && styles.listed]}>
    {link.data?.link ? <Preview {...link.data} /> : <LinkAddressInput idx={idx} link={link} />}
    <RemoveButton label="링크 삭제" onPress={() => removeLink(idx)} />
  </View>
);

/** The input for the address of a link, with a button that loads the preview. */
function LinkAddressInput({ idx, link }: Props) {
  const dispatch = useAppDispatch();
  // While the preview of one link loads, the buttons of all links are hidden.
  const isLoadingPreview = useAppSelector(({ community }) => community.isLinkPreviewDataFetching);
  const storeText = (value: string) =>
    dispatch(handleLinkPreviewValueChangeAction({ idx, key: 'url', value }));
  const defaultDelay = undefined;
  const [text, setText] = useDebouncedState(storeText, defaultDelay, link.url);
  const hasText = !!link.url;

  function loadPreview(): void {
    // The typed text reaches the store after a delay. Store it now, because the preview needs it.
    flushPendingInputs();
    const url = findLinkAddress(text);
    if (url) dispatch(loadLinkPreviewAction({ idx, url }));
    else if (text.trim()) Toast.show(INVALID_LINK_MESSAGE);
  }

  return (
    <View style={styles.address}>
      <BareInput
        accessibilityLabel="링크"
        autoCorrect={false}
        inputMode="url"
        placeholder={HINT}
        style={styles.input}
        value={text}
        onChangeText={setText}
        onSubmitEditing={loadPreview}
      />
      {!isLoadingPreview && (
        <EventButton style={[styles.confirm, hasText && styles.ready]} onPress={loadPreview}>
          <Typography.L12 color={hasText ? Colors.base.white : Colors.base.grey500}>확인</Typography.L12>
        </EventButton>
      )}
    </View>
  );
}

/** The picture, the title and the address of a linked page. */
const Preview = ({ title, image, link }: LinkPreview) => (
  <>
    <View style={styles.picture}>
      {image ? (
        <CachedImage source={{ uri: image }} resizeMode="cover" style={styles.image} />
      ) : (
        <Icon name="link" color={Colors.base.grey500} />
      )}
    </View>
    <View style={styles.texts}>
      {!!title && <Typography.H14 numberOfLines={1}>{title}</Typography.H14>}
      <Typography.L12 numberOfLines={1} isUnderline color={colorTheme.extendedBlue.blue400}>
        {link}
      </Typography.L12>
    </View>
  </>
);

const centered = { alignItems: 'center', justifyContent: 'center' } as const;

const styles = StyleSheet.create({
  box: {
    height: HEIGHT,
    marginHorizontal: 20,
    flexDirection: 'row',
    borderRadius: 4,
    backgroundColor: Colors.base.grey100,
  },
  listed: { marginBottom: 24 },
  address: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    paddingLeft: 14,
    paddingRight: 32,
  },
  input: { maxWidth: '80%', height: '100%', fontSize: 12 },
  confirm: { ...centered, width: 38, height: 26, borderRadius: 4, backgroundColor: Colors.base.grey300 },
  ready: { backgroundColor: Colors.primary.red_kavrin },
  picture: {
    ...centered,
    width: HEIGHT,
    borderTopLeftRadius: 4,
    borderBottomLeftRadius: 4,
    overflow: 'hidden',
    backgroundColor: Colors.base.grey200,
  },
  image: { width: HEIGHT, height: HEIGHT },
  texts: { flex: 1, justifyContent: 'center', gap: 8, paddingHorizontal: 14 },
});
