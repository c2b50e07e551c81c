export interface PermissionEntry {
  /** Android permissions without their common prefix; absent if they depend on the Android version. */
  names?: string[]
  /** Name of the permissions in the dialog after a refusal. */
  type: string
  title: string
  content: string
}

/**
 * Permissions that the app can request on Android, each with the text that explains the request to the user. On an iPhone the system
 * itself asks and explains.
 */
export const permissionConfig: Record<string, PermissionEntry> = {
  ACCESS_FINE_LOCATION: {
    names: ['ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION', 'ACCESS_LOCATION_EXTRA_COMMANDS'],
    type: '地理位置权限',
    title: '地理位置权限申请说明',
    content: '用于提供唤起地图设置位置、定位导航、图片水印位置等功能。',
  },
  CAMERA_EXTERNAL_STORAGE: {
    type: '相机/相册权限',
    title: '相机/相册权限申请说明',
    content: '用于扫描/上传照片/图片/视频及用于更换头像、授权/登录、办公等场景中读取和写入相册和文件内容',
  },
  CAMERA: {
    names: ['CAMERA'],
    type: '相机权限',
    title: '相机权限申请说明',
    content: '用于上传头像/拍摄文件照片等照片资料上传功能',
  },
  EXTERNAL_STORAGE: {
    type: '文件权限',
    title: '存储空间权限申请说明',
    content: '用于应用上传/下载文件时进行文件的选择/存储',
  },
  CALL_PHONE: {
    names: ['CALL_PHONE', 'READ_PHONE_STATE'],
    type: '拨打电话权限',
    title: 'Corvane对拨打/管理电话权限申请说明',
    content: '用于拨打负责人/用户电话进行相关信息沟通',
  },
  NETWROK: {
    names: ['ACCESS_NETWORK_STATE', 'ACCESS_WIFI_STATE', 'CHANGE_NETWORK_STATE', 'CHANGE_WIFI_STATE'],
    type: '网络状态权限',
    title: '网络状态权限申请说明',
    content: '用于您获取该权限判断应用是否启动离线模式',
  },
  BLUETOOTH: {
    names: ['BLUETOOTH', 'BLUETOOTH_ADMIN'],
    type: '蓝牙权限',
    title: '蓝牙权限申请说明',
    content: '便于您通过连接蓝牙设备实现票据打印等功能',
  },
  AUDIO: {
    names: ['MODIFY_AUDIO_SETTINGS'],
    type: '录音权限',
    title: '录音权限申请说明',
    content: '便于您通过录制视频进行查验相关操作',
  },
  WATERMAKER_CAMERA: {
    names: ['CAMERA'],
    type: '自研相机权限',
    title: '相机权限申请说明',
    content: '便于您通过自研相机功能拍摄照片。',
  },
}
