export { savePictureToAlbum } from './album'
export { createAudioPlayer, type AudioPlayer, type AudioPlayerEvents } from './audioPlayer'
export { exportCanvas, measureText, openCanvas, type Area } from './canvas'
export { openDocument } from './document'
export { downloadFile } from './download'
export { displayAddress, fileInfo, forgetFiles, isLocalFile, isNoted, keepFile, releaseFiles } from './localFile'
export {
  pickFiles,
  pickPictures,
  pickVideos,
  tellUnreadable,
  type PickPicturesOptions,
  type PictureSource,
} from './picker'
export {
  compressPicture,
  fileToBase64,
  loadPicture,
  pictureInfo,
  type CompressOptions,
  type PictureInfo,
} from './picture'
export { openRecorder, type Recorder } from './recorder'
export { uploadFile, type UploadCourse, type UploadOptions } from './upload'
