import { useEffect, useRef, useState } from 'react';
import { Platform } from 'react-native';

import { FORBIDDEN_WORD_ERROR, isForbiddenWord } from '@/accounts/validators';
import { getRefusal } from '@/core/api/requestFailure';
import { dataOf } from '@/core/api/requests';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { PickError } from '@/platform/photoFile';
import { openThumbnailImageGallery } from '@/ui/pictures/imagePicking';

import { CAFE_FAILURE } from '../cafeTexts';
import { requestDuplicateForumCheck, requestForumThumbnailUpload } from '../forumApi';
import { handleCreateFormChangeAction, handleCreateFormCleanUpAction, type FormChange } from '../forumSlice';
import { CAFE_ERROR, type CafeInfo } from '../types';

/**
 * The fields of the form. `cafe` is the one that is edited, and empty for a new one: a field shows the cafe's
 * text until the user first types into it.
 */
export function useCafeForm(cafe: Partial<CafeInfo>) {
  const dispatch = useAppDispatch();
  const form = useAppSelector(({ forum }) => forum.createForm);
  const [typedInto, setTypedInto] = useState({ title: false, description: false });
  const [hasCheckFailed, setHasCheckFailed] = useState(false);
  const [checkError, setCheckError] = useState('');
  const [forbiddenError, setForbiddenError] = useState('');

  useEffect(() => () => void dispatch(handleCreateFormCleanUpAction()), [dispatch]);

  function change(field: FormChange): void {
    if (field.target === 'title') {
      if (form.confirmedTitle) change({ target: 'confirmedTitle', value: '' });
      setHasCheckFailed(false);
    }
    if (field.target in typedInto) setTypedInto((fields) => ({ ...fields, [field.target]: true }));
    dispatch(handleCreateFormChangeAction(field));
  }

  async function checkTitle(): Promise<void> {
    const { title } = form;
    const isForbidden = isForbiddenWord(title);
    setForbiddenError(isForbidden ? FORBIDDEN_WORD_ERROR : '');
    if (isForbidden) return;
    const error = await requestDuplicateForumCheck(title).then(
      () => '',
      (failure: unknown) =>
        getRefusal(failure)?.data?.error_code === CAFE_ERROR.NAME_IN_USE
          ? '사용 중인 카페명입니다.'
          : CAFE_FAILURE,
    );
    // The user has typed on, and the answer says nothing of the name that stands there now.
    if (getStore().getState().forum.createForm.title !== title) return;
    change({ target: 'confirmedTitle', value: error ? '' : title });
    setHasCheckFailed(!!error);
    setCheckError(error);
  }

  const heldTitle = (!typedInto.title && cafe.title) || '';
  const heldDescription = (!typedInto.description && cafe.description) || '';
  return {
    form,
    title: form.title || heldTitle,
    description: form.description || heldDescription,
    isTitleChanged: !heldTitle,
    isDescriptionChanged: !heldDescription,
    canCheckTitle: !!form.title && !form.confirmedTitle && !hasCheckFailed,
    checkError,
    forbiddenError,
    change,
    checkTitle,
  };
}

/** A picked photo is uploaded at once, and shown only when that has worked. */
export function useThumbnailUpload(onUploaded: (imageId: number) => void, onForbidden: () => void) {
  const [picked, setPicked] = useState('');
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  async function pick(): Promise<void> {
    const isIos = Platform.OS === 'ios';
    try {
      const { pickedImage, pickedImageFormData } = await openThumbnailImageGallery();
      const { id_image } = dataOf(await requestForumThumbnailUpload(pickedImageFormData));
      // The form lives in the store, where a late answer would wait for the next visit.
      if (!id_image || !isOpen.current) return;
      setPicked((isIos && pickedImage.sourceURL) || pickedImage.path);
      onUploaded(id_image);
    } catch (failure) {
      // After a cancelled pick or a failed upload the former picture simply stays.
      if (isIos && failure instanceof PickError && failure.code === 'E_PERMISSION_MISSING') onForbidden();
    }
  }

  return { picked, pick };
}
