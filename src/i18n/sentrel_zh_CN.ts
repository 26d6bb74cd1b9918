<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>AboutDialogClass</name>
    <message>
        <source>Camera number for management:</source>
        <translation>可管理的摄像机数量：</translation>
    </message>
    <message>
        <source>Email:</source>
        <translation>邮箱：</translation>
    </message>
    <message>
        <source>Home Page:</source>
        <translation>主页：</translation>
    </message>
    <message>
        <source>Name:</source>
        <translation>名称：</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>确定</translation>
    </message>
    <message>
        <source>Tel:</source>
        <translation>电话：</translation>
    </message>
    <message>
        <source>Version:</source>
        <translation>版本：</translation>
    </message>
    <message>
        <source>© Marlume. All rights reserved.</source>
        <translation>© Marlume 版权所有，保留一切权利。</translation>
    </message>
</context>
<context>
    <name>AddDeviceDialog</name>
    <message>
        <source>Address:</source>
        <translation>地址：</translation>
    </message>
    <message>
        <source>Device Name/Serial:</source>
        <translation>设备名称/序列号：</translation>
    </message>
    <message>
        <source>Device name or serial no.</source>
        <translation>设备名称或序列号</translation>
    </message>
    <message>
        <source>Find By:</source>
        <translation>查找方式：</translation>
    </message>
    <message>
        <source>IP or domain name</source>
        <translation>IP 或域名</translation>
    </message>
    <message>
        <source>Nick Name:</source>
        <translation>别名：</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>密码：</translation>
    </message>
    <message>
        <source>Port:</source>
        <translation>端口：</translation>
    </message>
    <message>
        <source>User Name:</source>
        <translation>用户名：</translation>
    </message>
</context>
<context>
    <name>AdvancedRecordCfgClass</name>
    <message>
        <source>Audio Record:</source>
        <translation>记录音频：</translation>
    </message>
    <message>
        <source>Day</source>
        <translation>天</translation>
    </message>
    <message>
        <source>Duration:</source>
        <translation>保留时间：</translation>
    </message>
    <message>
        <source>Enable CABAC:</source>
        <translation>启用 CABAC：</translation>
    </message>
    <message>
        <source>Post Record:</source>
        <translation>延录时间：</translation>
    </message>
    <message>
        <source>Pre Record:</source>
        <translation>预录时间：</translation>
    </message>
    <message>
        <source>Redundant:</source>
        <translation>冗余录像：</translation>
    </message>
</context>
<context>
    <name>AdvancedSnapshotCfgClass</name>
    <message>
        <source>Continuous</source>
        <translation>定时</translation>
    </message>
    <message>
        <source>Continuous:</source>
        <translation>定时：</translation>
    </message>
    <message>
        <source>Count:</source>
        <translation>张数：</translation>
    </message>
    <message>
        <source>Event</source>
        <translation>事件</translation>
    </message>
    <message>
        <source>Event:</source>
        <translation>事件：</translation>
    </message>
    <message>
        <source>Interval:</source>
        <translation>间隔：</translation>
    </message>
    <message>
        <source>Quality:</source>
        <translation>图片质量：</translation>
    </message>
    <message>
        <source>Resolution:</source>
        <translation>分辨率：</translation>
    </message>
</context>
<context>
    <name>AlarmIOControlDialog</name>
    <message>
        <source>Device List:</source>
        <translation>设备列表：</translation>
    </message>
    <message>
        <source>No alarm outputs of a connected device</source>
        <translation>已连接的设备没有报警输出</translation>
    </message>
</context>
<context>
    <name>AlramSetDlg</name>
    <message>
        <source>Cascading Server</source>
        <translation>级联服务器</translation>
    </message>
    <message>
        <source>Decoding Device</source>
        <translation>解码设备</translation>
    </message>
    <message>
        <source>Encoding Device</source>
        <translation>编码设备</translation>
    </message>
    <message>
        <source>No devices of this kind</source>
        <translation>没有此类设备</translation>
    </message>
    <message>
        <source>Storage Server</source>
        <translation>存储服务器</translation>
    </message>
</context>
<context>
    <name>CAboutDialog</name>
    <message>
        <source>About</source>
        <translation>关于</translation>
    </message>
</context>
<context>
    <name>CAccountFields</name>
    <message>
        <source>Create user failed.</source>
        <translation>创建用户失败。</translation>
    </message>
    <message>
        <source>Fail to save changes!</source>
        <translation>保存更改失败！</translation>
    </message>
    <message>
        <source>Password cannot be empty.</source>
        <translation>密码不能为空。</translation>
    </message>
    <message>
        <source>The length of password cannot be less than 6.</source>
        <translation>密码长度不能少于 6 位。</translation>
    </message>
    <message>
        <source>The password you typed do not match.</source>
        <translation>两次输入的密码不一致。</translation>
    </message>
    <message>
        <source>This user name already exist.</source>
        <translation>该用户名已存在。</translation>
    </message>
    <message>
        <source>User name cannot be empty.</source>
        <translation>用户名不能为空。</translation>
    </message>
    <message>
        <source>You do not have the right to do this.</source>
        <translation>您没有执行此操作的权限。</translation>
    </message>
</context>
<context>
    <name>CAddDeviceTypeDlg</name>
    <message>
        <source>Add Device Type</source>
        <translation>添加设备类型</translation>
    </message>
    <message>
        <source>Cascade can be added: Orbeck</source>
        <translation>可添加的级联服务器：Orbeck</translation>
    </message>
    <message>
        <source>CascadingServer</source>
        <translation>级联服务器</translation>
    </message>
    <message>
        <source>Decoder device</source>
        <translation>解码设备</translation>
    </message>
    <message>
        <source>Decoding device can be added: Decoder/Sentrel decoding server</source>
        <translation>可添加的解码设备：解码器/Sentrel 解码服务器</translation>
    </message>
    <message>
        <source>Device type:</source>
        <translation>设备类型：</translation>
    </message>
    <message>
        <source>Encoder device</source>
        <translation>编码设备</translation>
    </message>
    <message>
        <source>Encoding device can be added: DVR/DVS/NVR/IPC/IPD/Sentrel TAVEX/Sentrel encoding server</source>
        <translation>可添加的编码设备：DVR/DVS/NVR/IPC/IPD/Sentrel TAVEX/Sentrel 编码服务器</translation>
    </message>
    <message>
        <source>Select device type for the client:</source>
        <translation>选择客户端的设备类型：</translation>
    </message>
    <message>
        <source>Storage device can be added: CVR/Sentrel storage server</source>
        <translation>可添加的存储设备：CVR/Sentrel 存储服务器</translation>
    </message>
    <message>
        <source>Storage server</source>
        <translation>存储服务器</translation>
    </message>
    <message>
        <source>Stream media server</source>
        <translation>流媒体服务器</translation>
    </message>
    <message>
        <source>Stream media server:Transmitting real-time audio and video streaming to reduce device network load</source>
        <translation>流媒体服务器：转发实时音视频流，减轻设备的网络负载</translation>
    </message>
    <message>
        <source>The device type could not be added.</source>
        <translation>无法添加该设备类型。</translation>
    </message>
</context>
<context>
    <name>CAddGroup</name>
    <message>
        <source>Create Group by Device Name</source>
        <translation>按设备名称创建分组</translation>
    </message>
    <message>
        <source>Group Name:</source>
        <translation>分组名称：</translation>
    </message>
    <message>
        <source>Name cannot be empty.</source>
        <translation>名称不能为空。</translation>
    </message>
    <message>
        <source>Please slect at least one device.</source>
        <translation>请至少选择一个设备。</translation>
    </message>
</context>
<context>
    <name>CAddNvrServerDialog</name>
    <message>
        <source>Device Name Or Serial cannot be both empty.</source>
        <translation>设备名称和序列号不能同时为空。</translation>
    </message>
    <message>
        <source>Password cannot contain the following symbol (&apos;).</source>
        <translation>密码不能包含符号 (&apos;)。</translation>
    </message>
    <message>
        <source>Port No. ranges from 2000 to 65535.</source>
        <translation>端口号范围为 2000 至 65535。</translation>
    </message>
    <message>
        <source>User name cannot be empty.</source>
        <translation>用户名不能为空。</translation>
    </message>
    <message>
        <source>User name cannot contain the following symbol (&apos;).</source>
        <translation>用户名不能包含符号 (&apos;)。</translation>
    </message>
</context>
<context>
    <name>CAddServerDialog</name>
    <message>
        <source>Add mode:</source>
        <translation>添加方式：</translation>
    </message>
    <message>
        <source>Address cannot be empty.</source>
        <translation>地址不能为空。</translation>
    </message>
    <message>
        <source>Address:</source>
        <translation>地址：</translation>
    </message>
    <message>
        <source>Device Name/Serial:</source>
        <translation>设备名称/序列号：</translation>
    </message>
    <message>
        <source>End IP:</source>
        <translation>结束 IP：</translation>
    </message>
    <message>
        <source>IP Address is not correct.</source>
        <translation>IP 地址不正确。</translation>
    </message>
    <message>
        <source>IP Region</source>
        <translation>IP 段</translation>
    </message>
    <message>
        <source>IP Server</source>
        <translation>IP 服务器</translation>
    </message>
    <message>
        <source>IP/Domain Name</source>
        <translation>IP/域名</translation>
    </message>
    <message>
        <source>IP/Domain Name:</source>
        <translation>IP/域名：</translation>
    </message>
    <message>
        <source>Nick Name:</source>
        <translation>别名：</translation>
    </message>
    <message>
        <source>Nick name cannot be empty.</source>
        <translation>别名不能为空。</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>密码：</translation>
    </message>
    <message>
        <source>Port:</source>
        <translation>端口：</translation>
    </message>
    <message>
        <source>Require only device Name or device serial.</source>
        <translation>设备名称和序列号只需填写一项。</translation>
    </message>
    <message>
        <source>Server Address:</source>
        <translation>服务器地址：</translation>
    </message>
    <message>
        <source>Start IP:</source>
        <translation>起始 IP：</translation>
    </message>
    <message>
        <source>The IP address can not cross section.</source>
        <translation>IP 地址不能跨网段。</translation>
    </message>
    <message>
        <source>User Name:</source>
        <translation>用户名：</translation>
    </message>
    <message>
        <source>the end ip can not smaller than the start ip.</source>
        <translation>结束 IP 不能小于起始 IP。</translation>
    </message>
</context>
<context>
    <name>CAddStreamMediaServerDialog</name>
    <message>
        <source>IP Address</source>
        <translation>IP 地址</translation>
    </message>
    <message>
        <source>IP Address not correct.</source>
        <translation>IP 地址不正确。</translation>
    </message>
    <message>
        <source>Port No. ranges from 1 to 65535.</source>
        <translation>端口号范围为 1 至 65535。</translation>
    </message>
</context>
<context>
    <name>CAdvancedRecordCfg</name>
    <message>
        <source>10m</source>
        <translation>10 分钟</translation>
    </message>
    <message>
        <source>10s</source>
        <translation>10 秒</translation>
    </message>
    <message>
        <source>15s</source>
        <translation>15 秒</translation>
    </message>
    <message>
        <source>1m</source>
        <translation>1 分钟</translation>
    </message>
    <message>
        <source>20s</source>
        <translation>20 秒</translation>
    </message>
    <message>
        <source>25s</source>
        <translation>25 秒</translation>
    </message>
    <message>
        <source>2m</source>
        <translation>2 分钟</translation>
    </message>
    <message>
        <source>30s</source>
        <translation>30 秒</translation>
    </message>
    <message>
        <source>5m</source>
        <translation>5 分钟</translation>
    </message>
    <message>
        <source>5s</source>
        <translation>5 秒</translation>
    </message>
    <message>
        <source>Advanced Settings</source>
        <translation>高级设置</translation>
    </message>
    <message>
        <source>Duration ranges from 0 to 60.</source>
        <translation>保留时间的范围为 0 至 60。</translation>
    </message>
    <message>
        <source>No</source>
        <translation>否</translation>
    </message>
    <message>
        <source>No Limit</source>
        <translation>不受限制</translation>
    </message>
    <message>
        <source>No PreRecord</source>
        <translation>不预录</translation>
    </message>
    <message>
        <source>Yes</source>
        <translation>是</translation>
    </message>
</context>
<context>
    <name>CAdvancedSearchWidgetUi</name>
    <message>
        <source>Device type instruction</source>
        <translation>设备类型说明</translation>
    </message>
</context>
<context>
    <name>CAdvancedSnapshotCfg</name>
    <message>
        <source>Advanced Settings</source>
        <translation>高级设置</translation>
    </message>
    <message>
        <source>Count ranges from %1 to %2.</source>
        <translation>张数的范围为 %1 至 %2。</translation>
    </message>
    <message>
        <source>Interval ranges from %1 to %2.</source>
        <translation>间隔的范围为 %1 至 %2。</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>hour</source>
        <translation> 小时</translation>
    </message>
    <message>
        <source>min</source>
        <translation>分钟</translation>
    </message>
    <message>
        <source>s</source>
        <translation> 秒</translation>
    </message>
</context>
<context>
    <name>CAlarmChannelWatch</name>
    <message>
        <source>%1 refuses to send its alarms. None of them will be shown or logged.</source>
        <translation>%1 拒绝上传报警，其报警将不会显示，也不会记入日志。</translation>
    </message>
    <message>
        <source>%1 sends its alarms again.</source>
        <translation>%1 已恢复上传报警。</translation>
    </message>
    <message>
        <source>%1 refuses the login. It stays offline, and none of its alarms will be shown or logged, until you log it in again.</source>
        <translation>%1 拒绝登录。重新登录之前，它将保持离线，其报警不会显示，也不会记入日志。</translation>
    </message>
</context>
<context>
    <name>CAlarmControlModel</name>
    <message>
        <source>Device I/O</source>
        <translation>报警输出</translation>
    </message>
    <message>
        <source>IP Address</source>
        <translation>IP 地址</translation>
    </message>
    <message>
        <source>Index</source>
        <translation>序号</translation>
    </message>
    <message>
        <source>Nick Name</source>
        <translation>别名</translation>
    </message>
    <message>
        <source>Off</source>
        <translation>关</translation>
    </message>
    <message>
        <source>On</source>
        <translation>开</translation>
    </message>
    <message>
        <source>Operation</source>
        <translation>操作</translation>
    </message>
</context>
<context>
    <name>CAlarmEventClass</name>
    <message>
        <source>Alarm</source>
        <translation>报警</translation>
    </message>
    <message>
        <source>Alarm Input</source>
        <translation>报警输入</translation>
    </message>
    <message>
        <source>Clear Alarm</source>
        <translation>清除报警</translation>
    </message>
    <message>
        <source>Device Abnormal</source>
        <translation>设备异常</translation>
    </message>
    <message>
        <source>Event</source>
        <translation>事件</translation>
    </message>
    <message>
        <source>Motion</source>
        <translation>移动侦测</translation>
    </message>
    <message>
        <source>Video Abnormal</source>
        <translation>视频异常</translation>
    </message>
</context>
<context>
    <name>CAlarmIOControlDialog</name>
    <message>
        <source>Close</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>I/O Control</source>
        <translation>报警输出控制</translation>
    </message>
    <message>
        <source>Reading the alarm outputs...</source>
        <translation>正在读取报警输出...</translation>
    </message>
    <message>
        <source>Switching the output...</source>
        <translation>正在切换输出...</translation>
    </message>
</context>
<context>
    <name>CAlarmInEventConfig</name>
    <message>
        <source>Alarm Input Event Configuration</source>
        <translation>报警输入事件配置</translation>
    </message>
    <message>
        <source>Alarm Name:</source>
        <translation>报警名称：</translation>
    </message>
    <message>
        <source>Alarm Status:</source>
        <translation>报警器类型：</translation>
    </message>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Modify the parameter of Alarm Status will take effect after rebooting device, do you want to reboot after modifying parameters?</source>
        <translation>报警器类型的修改需重启设备后生效，是否在修改参数后重启设备？</translation>
    </message>
    <message>
        <source>NC</source>
        <translation>常闭</translation>
    </message>
    <message>
        <source>NO</source>
        <translation>常开</translation>
    </message>
    <message>
        <source>Reboot failed!</source>
        <translation>重启失败！</translation>
    </message>
    <message>
        <source>Reboot successful.</source>
        <translation>重启成功。</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
</context>
<context>
    <name>CAlarmInItems</name>
    <message>
        <source>Alarm Input Group</source>
        <translation>报警输入分组</translation>
    </message>
    <message>
        <source>Alarm input is offline.</source>
        <translation>报警输入离线。</translation>
    </message>
</context>
<context>
    <name>CAlarmInputGroupModel</name>
    <message>
        <source>AlarmInput</source>
        <translation>报警输入</translation>
    </message>
</context>
<context>
    <name>CAlarmInputTreeModel</name>
    <message>
        <source>Alarm Input</source>
        <translation>报警输入</translation>
    </message>
</context>
<context>
    <name>CAlarmModel</name>
    <message>
        <source>Alarm Content</source>
        <translation>报警内容</translation>
    </message>
    <message>
        <source>Alarm Detail</source>
        <translation>报警详情</translation>
    </message>
    <message>
        <source>Alarm Notation</source>
        <translation>报警备注</translation>
    </message>
    <message>
        <source>Alarm Source</source>
        <translation>报警源</translation>
    </message>
    <message>
        <source>Alarm Time</source>
        <translation>报警时间</translation>
    </message>
    <message>
        <source>Alarm for record error Alarm</source>
        <translation>录像异常报警</translation>
    </message>
    <message>
        <source>Audio Exception Alarm</source>
        <translation>音频异常报警</translation>
    </message>
    <message>
        <source>Audio Mutation Alarm</source>
        <translation>声强突变报警</translation>
    </message>
    <message>
        <source>Cascading Server</source>
        <translation>级联服务器</translation>
    </message>
    <message>
        <source>Decode Device</source>
        <translation>解码设备</translation>
    </message>
    <message>
        <source>Decode Subsystem</source>
        <translation>解码子系统</translation>
    </message>
    <message>
        <source>Defocus Alarm</source>
        <translation>虚焦报警</translation>
    </message>
    <message>
        <source>Encode Device</source>
        <translation>编码设备</translation>
    </message>
    <message>
        <source>Encode Subsystem</source>
        <translation>编码子系统</translation>
    </message>
    <message>
        <source>Face Detection Alarm</source>
        <translation>人脸侦测报警</translation>
    </message>
    <message>
        <source>Fan State Exception</source>
        <translation>风扇异常</translation>
    </message>
    <message>
        <source>Front Panel Excption</source>
        <translation>前面板异常</translation>
    </message>
    <message>
        <source>HDD Full Alarm</source>
        <translation>硬盘满报警</translation>
    </message>
    <message>
        <source>HDD R/W error Alarm</source>
        <translation>硬盘读写错误报警</translation>
    </message>
    <message>
        <source>HDD unFormatted Alarm</source>
        <translation>硬盘未格式化报警</translation>
    </message>
    <message>
        <source>Help AUX Alarm</source>
        <translation>呼救报警</translation>
    </message>
    <message>
        <source>ID</source>
        <translation>序号</translation>
    </message>
    <message>
        <source>Illegal Access Alarm</source>
        <translation>非法访问报警</translation>
    </message>
    <message>
        <source>Input/recording resolution mismatch</source>
        <translation>输入与录像分辨率不匹配</translation>
    </message>
    <message>
        <source>Insert Sub Board</source>
        <translation>子板插入</translation>
    </message>
    <message>
        <source>Matrix illegal Access Alarm</source>
        <translation>级联服务器非法访问报警</translation>
    </message>
    <message>
        <source>Motion Detection Alarm</source>
        <translation>移动侦测报警</translation>
    </message>
    <message>
        <source>Optical Excption</source>
        <translation>光口异常</translation>
    </message>
    <message>
        <source>Over Temperature Min Limits</source>
        <translation>温度低于下限</translation>
    </message>
    <message>
        <source>Over temperature Max limits</source>
        <translation>温度高于上限</translation>
    </message>
    <message>
        <source>PIR AUX Alarm</source>
        <translation>PIR 报警</translation>
    </message>
    <message>
        <source>POE Power Alarm</source>
        <translation>PoE 供电异常报警</translation>
    </message>
    <message>
        <source>Preview</source>
        <translation>预览</translation>
    </message>
    <message>
        <source>Pull Out Sub Board</source>
        <translation>子板拔出</translation>
    </message>
    <message>
        <source>Raid exception Alarm</source>
        <translation>磁盘阵列异常报警</translation>
    </message>
    <message>
        <source>Scence Change Alarm</source>
        <translation>场景变更报警</translation>
    </message>
    <message>
        <source>Send Email</source>
        <translation>发送邮件</translation>
    </message>
    <message>
        <source>Sensor Alarm</source>
        <translation>报警输入报警</translation>
    </message>
    <message>
        <source>Show In TV Wall</source>
        <translation>上墙显示</translation>
    </message>
    <message>
        <source>Start</source>
        <translation>开始</translation>
    </message>
    <message>
        <source>Stop</source>
        <translation>结束</translation>
    </message>
    <message>
        <source>Storage Server</source>
        <translation>存储服务器</translation>
    </message>
    <message>
        <source>Sub System Exception</source>
        <translation>子系统异常</translation>
    </message>
    <message>
        <source>Unknown AUX Alarm</source>
        <translation>未知辅助报警</translation>
    </message>
    <message>
        <source>VCA Detection</source>
        <translation>智能侦测报警</translation>
    </message>
    <message>
        <source>VCA Enter Area</source>
        <translation>进入区域报警</translation>
    </message>
    <message>
        <source>VCA Exit Area</source>
        <translation>离开区域报警</translation>
    </message>
    <message>
        <source>VCA intrusion Alarm</source>
        <translation>区域入侵报警</translation>
    </message>
    <message>
        <source>VCA traverse plane Alarm</source>
        <translation>越界报警</translation>
    </message>
    <message>
        <source>Video Quality Diagnostics Alarm</source>
        <translation>视频质量诊断报警</translation>
    </message>
    <message>
        <source>Video Signal error Alarm</source>
        <translation>视频信号异常报警</translation>
    </message>
    <message>
        <source>Video Standard Mismatch Alarm</source>
        <translation>视频制式不匹配报警</translation>
    </message>
    <message>
        <source>Video lost Alarm</source>
        <translation>视频丢失报警</translation>
    </message>
    <message>
        <source>Video tampering Alarm</source>
        <translation>视频遮挡报警</translation>
    </message>
    <message>
        <source>Wireless AUX Alarm</source>
        <translation>无线报警</translation>
    </message>
    <message>
        <source>The alarm sound is not heard: no speaker was found.</source>
        <translation>听不到报警声音：未找到扬声器。</translation>
    </message>
    <message>
        <source>The alarm sound cannot be played: %1</source>
        <translation>无法播放报警声音：%1</translation>
    </message>
    <message>
        <source>TV Wall</source>
        <translation>电视墙</translation>
    </message>
    <message>
        <source>Offline</source>
        <translation>离线中断</translation>
    </message>
</context>
<context>
    <name>CAlarmOutTable</name>
    <message>
        <source>Alarm Output Linkage</source>
        <translation>报警输出联动</translation>
    </message>
</context>
<context>
    <name>CAlarmPreview</name>
    <message>
        <source>Preview</source>
        <translation>预览</translation>
    </message>
</context>
<context>
    <name>CAlarmPreviewClass</name>
    <message>
        <source>Alarm Address:</source>
        <translation>报警位置：</translation>
    </message>
    <message>
        <source>Alarm Type:</source>
        <translation>报警类型：</translation>
    </message>
    <message>
        <source>Exit</source>
        <translation>退出</translation>
    </message>
    <message>
        <source>Next</source>
        <translation>下一条</translation>
    </message>
    <message>
        <source>previous</source>
        <translation>上一条</translation>
    </message>
</context>
<context>
    <name>CAudioEventConfig</name>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Audio Exception Event Configuration</source>
        <translation>音频异常事件配置</translation>
    </message>
    <message>
        <source>Enable Audio Input Exception</source>
        <translation>启用音频输入异常侦测</translation>
    </message>
    <message>
        <source>Enable Sudden Change of Sound Intensity</source>
        <translation>启用声强突变侦测</translation>
    </message>
    <message>
        <source>Sensitivity:</source>
        <translation>灵敏度：</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
    <message>
        <source>Threshold:</source>
        <translation>阈值：</translation>
    </message>
</context>
<context>
    <name>CBaseDisplayCtrl</name>
    <message>
        <source>Are you sure you want to delete selected files?</source>
        <translation>确定要删除所选文件吗？</translation>
    </message>
    <message>
        <source>Choose a group or a camera and a time, then search.</source>
        <translation>请选择分组或摄像机及时间，然后搜索。</translation>
    </message>
    <message>
        <source>Create Time:</source>
        <translation>创建时间：</translation>
    </message>
    <message>
        <source>Delete File</source>
        <translation>删除文件</translation>
    </message>
    <message>
        <source>Email configuration</source>
        <translation>邮件配置</translation>
    </message>
    <message>
        <source>Name:</source>
        <translation>名称：</translation>
    </message>
    <message>
        <source>No files in this time.</source>
        <translation>该时间段内没有文件。</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>路径：</translation>
    </message>
    <message>
        <source>The email configuration is empty, do you want to config it?</source>
        <translation>邮件配置为空，是否现在配置？</translation>
    </message>
    <message>
        <source>Only their entries are removed. The files stay in %1</source>
        <translation>仅移除列表中的条目，文件仍保留在 %1</translation>
    </message>
</context>
<context>
    <name>CBaseEventConfig</name>
    <message>
        <source>Event config parameters have been modified, do you want to save?</source>
        <translation>事件配置参数已修改，是否保存？</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>Save failed! Error item:</source>
        <translation>保存失败！出错项：</translation>
    </message>
    <message>
        <source>Save successful.</source>
        <translation>保存成功。</translation>
    </message>
    <message>
        <source>The device is not supported.</source>
        <translation>设备不支持此事件。</translation>
    </message>
    <message>
        <source>There are no arm regions to copy. Draw one first, or copy again without &quot;Arm Regions&quot;.</source>
        <translation>没有可复制的布防区域。请先绘制，或重新复制且不勾选“布防区域”。</translation>
    </message>
    <message>
        <source>Nothing was saved. The page now shows the present settings.</source>
        <translation>没有保存任何内容。页面现在显示当前设置。</translation>
    </message>
</context>
<context>
    <name>CBasePlayWnd</name>
    <message>
        <source>Close Sound</source>
        <translation>关闭声音</translation>
    </message>
    <message>
        <source>Digital Zoom</source>
        <translation>电子放大</translation>
    </message>
    <message>
        <source>Frame</source>
        <translation>单帧</translation>
    </message>
    <message>
        <source>Open Sound</source>
        <translation>开启声音</translation>
    </message>
    <message>
        <source>Open file</source>
        <translation>打开文件</translation>
    </message>
    <message>
        <source>Pause</source>
        <translation>暂停</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>播放</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>Select Video File</source>
        <translation>选择视频文件</translation>
    </message>
    <message>
        <source>Snapshot</source>
        <translation>抓图</translation>
    </message>
    <message>
        <source>Snapshot failed!</source>
        <translation>抓图失败！</translation>
    </message>
    <message>
        <source>Space is not enough.</source>
        <translation>空间不足。</translation>
    </message>
    <message>
        <source>Speed</source>
        <translation>速度</translation>
    </message>
    <message>
        <source>Start playback failed!</source>
        <translation>开始播放失败！</translation>
    </message>
    <message>
        <source>Stop</source>
        <translation>停止</translation>
    </message>
    <message>
        <source>The video file does not support voice.</source>
        <translation>该视频文件没有声音。</translation>
    </message>
    <message>
        <source>Video Files</source>
        <translation>视频文件</translation>
    </message>
    <message>
        <source>Video Player</source>
        <translation>视频播放器</translation>
    </message>
    <message>
        <source>No speaker was found.</source>
        <translation>未找到扬声器。</translation>
    </message>
</context>
<context>
    <name>CBroadcastDlg</name>
    <message>
        <source>All</source>
        <translation>全部</translation>
    </message>
    <message>
        <source>Broadcast</source>
        <translation>广播</translation>
    </message>
    <message>
        <source>Broadcast failed.</source>
        <translation>广播失败。</translation>
    </message>
    <message>
        <source>Broadcast succeed.</source>
        <translation>广播成功。</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>取消</translation>
    </message>
    <message>
        <source>DecodeDevice</source>
        <translation>解码设备</translation>
    </message>
    <message>
        <source>EncodeDevice</source>
        <translation>编码设备</translation>
    </message>
    <message>
        <source>No devices of this kind</source>
        <translation>没有此类设备</translation>
    </message>
    <message>
        <source>Ok</source>
        <translation>确定</translation>
    </message>
</context>
<context>
    <name>CBusyPages</name>
    <message>
        <source> Stop it now?</source>
        <translation>是否立即停止？</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
</context>
<context>
    <name>CCalendarTimeWidgetUi</name>
    <message>
        <source>OK</source>
        <translation>确定</translation>
    </message>
    <message>
        <source>Time:</source>
        <translation>时间：</translation>
    </message>
</context>
<context>
    <name>CCameraEventConfig</name>
    <message>
        <source>Camera is offline.</source>
        <translation>摄像机离线。</translation>
    </message>
</context>
<context>
    <name>CCascadeServerModel</name>
    <message>
        <source>CascadeServers</source>
        <translation>级联服务器</translation>
    </message>
</context>
<context>
    <name>CChannelCaptureList</name>
    <message>
        <source>Import to Group</source>
        <translation>导入至分组</translation>
    </message>
    <message>
        <source>Refresh</source>
        <translation>刷新</translation>
    </message>
    <message>
        <source>Snapshot File does not exist.</source>
        <translation>抓图文件不存在。</translation>
    </message>
    <message>
        <source>device login failed!</source>
        <translation>设备登录失败！</translation>
    </message>
</context>
<context>
    <name>CCheckedAlarmInModel</name>
    <message>
        <source>All</source>
        <translation>全部</translation>
    </message>
</context>
<context>
    <name>CCheckedEncodeGroupModel</name>
    <message>
        <source>All</source>
        <translation>全部</translation>
    </message>
</context>
<context>
    <name>CClientActionTable</name>
    <message>
        <source>Alarm AutoPreview</source>
        <translation>报警自动预览</translation>
    </message>
    <message>
        <source>Audio Warning</source>
        <translation>声音报警</translation>
    </message>
    <message>
        <source>Client Action Linkage</source>
        <translation>客户端动作联动</translation>
    </message>
    <message>
        <source>EMap Alarm</source>
        <translation>电子地图报警</translation>
    </message>
    <message>
        <source>Email Linkage</source>
        <translation>邮件联动</translation>
    </message>
    <message>
        <source>Warning on Monitor</source>
        <translation>报警上墙</translation>
    </message>
</context>
<context>
    <name>CClientMoreConditionDlg</name>
    <message>
        <source>Client Log Filter</source>
        <translation>客户端日志过滤</translation>
    </message>
    <message>
        <source>Comment:</source>
        <translation>备注：</translation>
    </message>
    <message>
        <source>Filter by Condition:</source>
        <translation>按条件过滤：</translation>
    </message>
    <message>
        <source>Filter by Keyword:</source>
        <translation>按关键字过滤：</translation>
    </message>
    <message>
        <source>Group Name:</source>
        <translation>分组名称：</translation>
    </message>
    <message>
        <source>Log Description:</source>
        <translation>日志描述：</translation>
    </message>
    <message>
        <source>Log Type:</source>
        <translation>日志类型：</translation>
    </message>
    <message>
        <source>Object Name:</source>
        <translation>对象名称：</translation>
    </message>
    <message>
        <source>Object Type:</source>
        <translation>对象类型：</translation>
    </message>
    <message>
        <source>Operation Time:</source>
        <translation>操作时间：</translation>
    </message>
    <message>
        <source>Operation:</source>
        <translation>操作：</translation>
    </message>
    <message>
        <source>Server Name:</source>
        <translation>服务器名称：</translation>
    </message>
    <message>
        <source>Server Type:</source>
        <translation>服务器类型：</translation>
    </message>
    <message>
        <source>User Name:</source>
        <translation>用户名：</translation>
    </message>
    <message>
        <source>keyword...</source>
        <translation>关键字...</translation>
    </message>
</context>
<context>
    <name>CCombinationModelWithClearItem</name>
    <message>
        <source>Clear</source>
        <translation>清除</translation>
    </message>
</context>
<context>
    <name>CConvertPlaybackCfgWidgetUi</name>
    <message>
        <source>Bitrate:</source>
        <translation>码率：</translation>
    </message>
    <message>
        <source>Frame Rate:</source>
        <translation>帧率：</translation>
    </message>
    <message>
        <source>Kbps</source>
        <translation>Kbps</translation>
    </message>
    <message>
        <source>Resolution:</source>
        <translation>分辨率：</translation>
    </message>
</context>
<context>
    <name>CCopytoDlg</name>
    <message>
        <source>Copy Settings to</source>
        <translation>复制设置到</translation>
    </message>
    <message>
        <source>Please slect an item to be copyed.</source>
        <translation>请选择要复制的项。</translation>
    </message>
    <message>
        <source>This operation will copy settings of %1 to others.</source>
        <translation>此操作将把 %1 的设置复制到其他对象。</translation>
    </message>
</context>
<context>
    <name>CCustomComboBox</name>
    <message>
        <source>All</source>
        <translation>全部</translation>
    </message>
</context>
<context>
    <name>CCustomComboBoxModel</name>
    <message>
        <source>All</source>
        <translation>全部</translation>
    </message>
</context>
<context>
    <name>CDecodeOutputGroupModel</name>
    <message>
        <source>Decode Channel</source>
        <translation>解码通道</translation>
    </message>
</context>
<context>
    <name>CDecodeOutputTreeModel</name>
    <message>
        <source>Decode Channel</source>
        <translation>解码通道</translation>
    </message>
</context>
<context>
    <name>CDecodeServerModel</name>
    <message>
        <source>DecodeServers</source>
        <translation>解码设备</translation>
    </message>
</context>
<context>
    <name>CDefocusEventConfig</name>
    <message>
        <source>Defocus Info Event Configuration</source>
        <translation>虚焦侦测事件配置</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Sensitivity:</source>
        <translation>灵敏度：</translation>
    </message>
</context>
<context>
    <name>CDeviceEventConfig</name>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Array Exception</source>
        <translation>阵列异常</translation>
    </message>
    <message>
        <source>Device Event Configuration</source>
        <translation>设备事件配置</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Exception Type:</source>
        <translation>异常类型：</translation>
    </message>
    <message>
        <source>Fan Exception</source>
        <translation>风扇异常</translation>
    </message>
    <message>
        <source>Front Panel Exception</source>
        <translation>前面板异常</translation>
    </message>
    <message>
        <source>HDD Fault</source>
        <translation>硬盘故障</translation>
    </message>
    <message>
        <source>HDD Full</source>
        <translation>硬盘满</translation>
    </message>
    <message>
        <source>Hot Plug</source>
        <translation>热插拔</translation>
    </message>
    <message>
        <source>Illegal Access</source>
        <translation>非法访问</translation>
    </message>
    <message>
        <source>Input/recording resolution mismatch</source>
        <translation>输入与录像分辨率不匹配</translation>
    </message>
    <message>
        <source>Linkage</source>
        <translation>联动</translation>
    </message>
    <message>
        <source>Max Value:</source>
        <translation>最大值：</translation>
    </message>
    <message>
        <source>Min Value:</source>
        <translation>最小值：</translation>
    </message>
    <message>
        <source>Optical Exception</source>
        <translation>光口异常</translation>
    </message>
    <message>
        <source>Record | Capture Exception</source>
        <translation>录像/抓图异常</translation>
    </message>
    <message>
        <source>Sub System Exception</source>
        <translation>子系统异常</translation>
    </message>
    <message>
        <source>Temperature Exception</source>
        <translation>温度异常</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
    <message>
        <source>The max temperature value range is  -25 to 85.</source>
        <translation>最高温度的取值范围为 -25 至 85。</translation>
    </message>
    <message>
        <source>The min temperature value range is  -25 to 85.</source>
        <translation>最低温度的取值范围为 -25 至 85。</translation>
    </message>
    <message>
        <source>The min value can not bigger than max value.</source>
        <translation>最小值不能大于最大值。</translation>
    </message>
    <message>
        <source>Value ranges from -25 to 85.</source>
        <translation>取值范围为 -25 至 85。</translation>
    </message>
    <message>
        <source>Video Out Standard Mismatch</source>
        <translation>视频输出制式不匹配</translation>
    </message>
    <message>
        <source>Video Signal Exception</source>
        <translation>视频信号异常</translation>
    </message>
</context>
<context>
    <name>CDeviceGroupImport</name>
    <message>
        <source>%1 (imported, but its alarm linkage was not saved)</source>
        <translation>%1（已导入，但报警联动未能保存）</translation>
    </message>
    <message>
        <source>Failed list:</source>
        <translation>失败列表：</translation>
    </message>
    <message>
        <source>Import failed!</source>
        <translation>导入失败！</translation>
    </message>
    <message>
        <source>Import succeed!</source>
        <translation>导入成功！</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>The import takes longer than expected and goes on. Failures will appear in the event list.</source>
        <translation>导入耗时较长，仍在继续；如有失败，将显示在事件列表中。</translation>
    </message>
    <message>
        <source>There is no resource to be imported.</source>
        <translation>没有可导入的资源。</translation>
    </message>
</context>
<context>
    <name>CDeviceItems</name>
    <message>
        <source>All</source>
        <translation>全部</translation>
    </message>
    <message>
        <source>Device Group</source>
        <translation>设备分组</translation>
    </message>
</context>
<context>
    <name>CDeviceListModel</name>
    <message>
        <source>Decode Device</source>
        <translation>解码设备</translation>
    </message>
    <message>
        <source>Decode SubSystem</source>
        <translation>解码子系统</translation>
    </message>
    <message>
        <source>Device Type</source>
        <translation>设备类型</translation>
    </message>
    <message>
        <source>Encode Device</source>
        <translation>编码设备</translation>
    </message>
    <message>
        <source>Encode SubSystem</source>
        <translation>编码子系统</translation>
    </message>
    <message>
        <source>Nick Name</source>
        <translation>别名</translation>
    </message>
</context>
<context>
    <name>CDeviceLogSearchThread</name>
    <message>
        <source>Channel</source>
        <translation>通道</translation>
    </message>
</context>
<context>
    <name>CDeviceManager</name>
    <message>
        <source>set time success.</source>
        <translation>校时成功。</translation>
    </message>
</context>
<context>
    <name>CDeviceMgrModel</name>
    <message>
        <source>Import to Group</source>
        <translation>导入至分组</translation>
    </message>
    <message>
        <source>Refresh</source>
        <translation>刷新</translation>
    </message>
</context>
<context>
    <name>CDeviceResourceMgr</name>
    <message>
        <source>Organization</source>
        <translation>资源列表</translation>
    </message>
</context>
<context>
    <name>CDeviceResourceModel</name>
    <message>
        <source>Add Device Type</source>
        <translation>添加设备类型</translation>
    </message>
    <message>
        <source>NVR Servers</source>
        <translation>存储服务器</translation>
    </message>
    <message>
        <source>Stream Media Servers</source>
        <translation>流媒体服务器</translation>
    </message>
</context>
<context>
    <name>CDeviceSetalarm</name>
    <message>
        <source>All</source>
        <translation>全部</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>取消</translation>
    </message>
    <message>
        <source>Device Setalarm</source>
        <translation>设备布防</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>确定</translation>
    </message>
    <message>
        <source>Off Guard</source>
        <translation>未布防</translation>
    </message>
    <message>
        <source>On Guard</source>
        <translation>已布防</translation>
    </message>
    <message>
        <source>Refused</source>
        <translation>被拒绝</translation>
    </message>
    <message>
        <source>Status of Guard</source>
        <translation>布防状态</translation>
    </message>
    <message>
        <source>The device refuses to send its alarms.</source>
        <translation>设备拒绝上传报警。</translation>
    </message>
    <message>
        <source>Waiting for the devices...</source>
        <translation>正在等待设备...</translation>
    </message>
    <message>
        <source>set armed failed.</source>
        <translation>布防失败。</translation>
    </message>
    <message>
        <source>set unarmed failed.</source>
        <translation>撤防失败。</translation>
    </message>
</context>
<context>
    <name>CElementImport</name>
    <message>
        <source>%1 (imported, but its alarm linkage was not saved)</source>
        <translation>%1（已导入，但报警联动未能保存）</translation>
    </message>
    <message>
        <source>All alarm input(s) of this device are already existed in the group.</source>
        <translation>该设备的所有报警输入都已在分组中。</translation>
    </message>
    <message>
        <source>All channel(s) of this device are already existed in the group.</source>
        <translation>该设备的所有通道都已在分组中。</translation>
    </message>
    <message>
        <source>All decode output(s) of this device are already existed in the group.</source>
        <translation>该设备的所有解码输出都已在分组中。</translation>
    </message>
    <message>
        <source>Already has maximum alarm inputs.</source>
        <translation>报警输入总数已达上限。</translation>
    </message>
    <message>
        <source>Already has maximum cameras.</source>
        <translation>摄像机总数已达上限。</translation>
    </message>
    <message>
        <source>Already has maximum decode outputs.</source>
        <translation>解码输出总数已达上限。</translation>
    </message>
    <message>
        <source>Failed list:</source>
        <translation>失败列表：</translation>
    </message>
    <message>
        <source>Import failed!</source>
        <translation>导入失败！</translation>
    </message>
    <message>
        <source>Import succeed!</source>
        <translation>导入成功！</translation>
    </message>
    <message>
        <source>The selected alarm input(s) are already existed in the group.</source>
        <translation>所选报警输入已在分组中。</translation>
    </message>
    <message>
        <source>The selected channel(s) are already existed in the group.</source>
        <translation>所选通道已在分组中。</translation>
    </message>
    <message>
        <source>The selected decode output(s) are already existed in the group.</source>
        <translation>所选解码输出已在分组中。</translation>
    </message>
    <message>
        <source>This group has maximum alarm inputs.</source>
        <translation>该分组的报警输入数已达上限。</translation>
    </message>
    <message>
        <source>This group has maximum cameras.</source>
        <translation>该分组的摄像机数已达上限。</translation>
    </message>
    <message>
        <source>This group has maximum decode outputs.</source>
        <translation>该分组的解码输出数已达上限。</translation>
    </message>
</context>
<context>
    <name>CEmailManager</name>
    <message>
        <source>The e-mail was sent.</source>
        <translation>邮件已发送。</translation>
    </message>
    <message>
        <source>Too many e-mails are waiting.</source>
        <translation>等待发送的邮件过多。</translation>
    </message>
</context>
<context>
    <name>CEmailMgrDialog</name>
    <message>
        <source>Message Queue</source>
        <translation>邮件队列</translation>
    </message>
    <message>
        <source>No e-mails have been sent since the program started.</source>
        <translation>程序启动以来尚未发送邮件。</translation>
    </message>
    <message>
        <source>Sending...</source>
        <translation>正在发送...</translation>
    </message>
    <message>
        <source>Sent</source>
        <translation>已发送</translation>
    </message>
    <message>
        <source>Status</source>
        <translation>状态</translation>
    </message>
    <message>
        <source>Subject</source>
        <translation>主题</translation>
    </message>
    <message>
        <source>Time</source>
        <translation>时间</translation>
    </message>
    <message>
        <source>To</source>
        <translation>收件人</translation>
    </message>
    <message>
        <source>Waiting</source>
        <translation>等待中</translation>
    </message>
    <message>
        <source>Failed</source>
        <translation>发送失败</translation>
    </message>
</context>
<context>
    <name>CEncodeCameraTreeModel</name>
    <message>
        <source>Encode Channel</source>
        <translation>编码通道</translation>
    </message>
</context>
<context>
    <name>CEncodeGroupModel</name>
    <message>
        <source>Encode Channel</source>
        <translation>编码通道</translation>
    </message>
</context>
<context>
    <name>CEncodeServerModel</name>
    <message>
        <source>EncodeServers</source>
        <translation>编码设备</translation>
    </message>
</context>
<context>
    <name>CEventManagement</name>
    <message>
        <source>Alarm Input Event</source>
        <translation>报警输入事件</translation>
    </message>
    <message>
        <source>Camera Event</source>
        <translation>摄像机事件</translation>
    </message>
    <message>
        <source>Copy to...</source>
        <translation>复制到...</translation>
    </message>
    <message>
        <source>Device Event</source>
        <translation>设备事件</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>保存</translation>
    </message>
    <message>
        <source>Select Event Type:</source>
        <translation>选择事件类型：</translation>
    </message>
</context>
<context>
    <name>CEventModel</name>
    <message>
        <source>Description</source>
        <translation>描述</translation>
    </message>
    <message>
        <source>Time</source>
        <translation>时间</translation>
    </message>
</context>
<context>
    <name>CEventParamCopy</name>
    <message>
        <source>Alarm Status</source>
        <translation>报警器类型</translation>
    </message>
    <message>
        <source>Arm Regions</source>
        <translation>布防区域</translation>
    </message>
    <message>
        <source>Arm Schedule</source>
        <translation>布防时间</translation>
    </message>
    <message>
        <source>Copy Settings to</source>
        <translation>复制设置到</translation>
    </message>
    <message>
        <source>Copy to:</source>
        <translation>复制到：</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Linked Camera</source>
        <translation>联动摄像机</translation>
    </message>
    <message>
        <source>Local Linkage</source>
        <translation>联动动作</translation>
    </message>
    <message>
        <source>Sensitivity</source>
        <translation>灵敏度</translation>
    </message>
    <message>
        <source>The Copied Settings:</source>
        <translation>要复制的设置：</translation>
    </message>
    <message>
        <source>This operation will copy settings of %1 to others.</source>
        <translation>此操作将把 %1 的设置复制到其他对象。</translation>
    </message>
</context>
<context>
    <name>CEventPlayWindow</name>
    <message>
        <source>Get stream failed, begin reconnect.</source>
        <translation>视频中断，正在重新连接。</translation>
    </message>
</context>
<context>
    <name>CEventTitle</name>
    <message>
        <source>Event Configuration</source>
        <translation>事件配置</translation>
    </message>
</context>
<context>
    <name>CExpandTreeView</name>
    <message>
        <source>Collapse All</source>
        <translation>全部折叠</translation>
    </message>
    <message>
        <source>Expand All</source>
        <translation>全部展开</translation>
    </message>
</context>
<context>
    <name>CExplorer</name>
    <message>
        <source>Camera Group</source>
        <translation>摄像机分组</translation>
    </message>
    <message>
        <source>Email</source>
        <translation>发送邮件</translation>
    </message>
    <message>
        <source>Print</source>
        <translation>打印</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Save As</source>
        <translation>另存为</translation>
    </message>
    <message>
        <source>Search</source>
        <translation>搜索</translation>
    </message>
    <message>
        <source>Start Time:</source>
        <translation>开始时间：</translation>
    </message>
    <message>
        <source>Stop Time:</source>
        <translation>结束时间：</translation>
    </message>
</context>
<context>
    <name>CFaceEventConfig</name>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Enable Dynamic Analysis for Face Detection</source>
        <translation>启用人脸侦测动态分析</translation>
    </message>
    <message>
        <source>Face Detection Event Configuration</source>
        <translation>人脸侦测事件配置</translation>
    </message>
    <message>
        <source>Sensitivity:</source>
        <translation>灵敏度：</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
</context>
<context>
    <name>CFilterFrame</name>
    <message>
        <source>(Blank)</source>
        <translation>（空白）</translation>
    </message>
    <message>
        <source>Log Description:</source>
        <translation>日志描述：</translation>
    </message>
    <message>
        <source>Log Type:</source>
        <translation>日志类型：</translation>
    </message>
    <message>
        <source>Major Type:</source>
        <translation>主类型：</translation>
    </message>
    <message>
        <source>Minor Type:</source>
        <translation>次类型：</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
</context>
<context>
    <name>CFinduComebackDlg</name>
    <message>
        <source>Comeback Default Password:</source>
        <translation>恢复默认密码：</translation>
    </message>
    <message>
        <source>Modify the selected device</source>
        <translation>修改所选设备</translation>
    </message>
    <message>
        <source>Password cannot be empty.</source>
        <translation>密码不能为空。</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>密码：</translation>
    </message>
    <message>
        <source>Restore default password failed!</source>
        <translation>恢复默认密码失败！</translation>
    </message>
    <message>
        <source>Restore default password succeed.</source>
        <translation>已恢复默认密码。</translation>
    </message>
    <message>
        <source>Device %1, serial No. %2</source>
        <translation>设备 %1，序列号 %2</translation>
    </message>
</context>
<context>
    <name>CFinduNetinfoDlg</name>
    <message>
        <source>Copy</source>
        <translation>复制</translation>
    </message>
    <message>
        <source>Default gateway cannot be empty.</source>
        <translation>默认网关不能为空。</translation>
    </message>
    <message>
        <source>Default gateway is not correct.</source>
        <translation>默认网关不正确。</translation>
    </message>
    <message>
        <source>Device Info:</source>
        <translation>设备信息：</translation>
    </message>
    <message>
        <source>GateWay:</source>
        <translation>网关：</translation>
    </message>
    <message>
        <source>IP Address not correct.</source>
        <translation>IP 地址不正确。</translation>
    </message>
    <message>
        <source>IP Address:</source>
        <translation>IP 地址：</translation>
    </message>
    <message>
        <source>IP address cannot be empty.</source>
        <translation>IP 地址不能为空。</translation>
    </message>
    <message>
        <source>MacAddress:</source>
        <translation>MAC 地址：</translation>
    </message>
    <message>
        <source>Manager Password:</source>
        <translation>管理员密码：</translation>
    </message>
    <message>
        <source>Modify network parameter failed!</source>
        <translation>修改网络参数失败！</translation>
    </message>
    <message>
        <source>Modify network parameter succeed.</source>
        <translation>网络参数已修改。</translation>
    </message>
    <message>
        <source>Modify the selected device</source>
        <translation>修改所选设备</translation>
    </message>
    <message>
        <source>Net Info:</source>
        <translation>网络信息：</translation>
    </message>
    <message>
        <source>Port No. ranges from 2000 to 65535.</source>
        <translation>端口号范围为 2000 至 65535。</translation>
    </message>
    <message>
        <source>Port:</source>
        <translation>端口：</translation>
    </message>
    <message>
        <source>SerialNum:</source>
        <translation>序列号：</translation>
    </message>
    <message>
        <source>SoftVersion:</source>
        <translation>软件版本：</translation>
    </message>
    <message>
        <source>Subnet Mask not correct.</source>
        <translation>子网掩码不正确。</translation>
    </message>
    <message>
        <source>Subnet Mask:</source>
        <translation>子网掩码：</translation>
    </message>
    <message>
        <source>Subnet mask cannot be empty.</source>
        <translation>子网掩码不能为空。</translation>
    </message>
    <message>
        <source>The device takes addresses of at most 15 characters.</source>
        <translation>设备只接受不超过 15 个字符的地址。</translation>
    </message>
</context>
<context>
    <name>CFisheyeImport</name>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>the selected channels belongs to fisheye device, direct import may can not do fisheye actions later, 
we suggest you import whole device, do you want this or still go on?</source>
        <translation>所选通道属于鱼眼设备，直接导入后可能无法进行鱼眼操作。
建议导入整个设备。是否导入整个设备？选择“否”则仅导入所选通道。</translation>
    </message>
</context>
<context>
    <name>CGroupListModel</name>
    <message>
        <source>IP</source>
        <translation>IP</translation>
    </message>
    <message>
        <source>Nick Name</source>
        <translation>别名</translation>
    </message>
    <message>
        <source>Serial No.</source>
        <translation>序列号</translation>
    </message>
</context>
<context>
    <name>CGroupModel</name>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Modify</source>
        <translation>修改</translation>
    </message>
</context>
<context>
    <name>CGroupResourceMgr</name>
    <message>
        <source>Add Group</source>
        <translation>添加分组</translation>
    </message>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Delete Group</source>
        <translation>删除分组</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Modify Group</source>
        <translation>修改分组</translation>
    </message>
    <message>
        <source>Move Down</source>
        <translation>下移</translation>
    </message>
    <message>
        <source>Move Up</source>
        <translation>上移</translation>
    </message>
    <message>
        <source>New</source>
        <translation>新建</translation>
    </message>
    <message>
        <source>No groups</source>
        <translation>暂无分组</translation>
    </message>
    <message>
        <source>Rename</source>
        <translation>重命名</translation>
    </message>
    <message>
        <source>This operation will delete all resources in the group, are you sure to delete?</source>
        <translation>此操作将删除分组中的所有资源，确定要删除吗？</translation>
    </message>
</context>
<context>
    <name>CGroupTab</name>
    <message>
        <source>Alarm Input Resources of Group %1</source>
        <translation>分组 %1 的报警输入资源</translation>
    </message>
    <message>
        <source>Config</source>
        <translation>配置</translation>
    </message>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Encode Channel Resources of Group %1</source>
        <translation>分组 %1 的编码通道资源</translation>
    </message>
    <message>
        <source>Import</source>
        <translation>导入</translation>
    </message>
    <message>
        <source>Modify</source>
        <translation>修改</translation>
    </message>
    <message>
        <source>Modify Alarm Input</source>
        <translation>修改报警输入</translation>
    </message>
    <message>
        <source>Modify Camera</source>
        <translation>修改摄像机</translation>
    </message>
    <message>
        <source>Modify Decode Output</source>
        <translation>修改解码输出</translation>
    </message>
    <message>
        <source>Resources of Group %1</source>
        <translation>分组 %1 的资源</translation>
    </message>
    <message>
        <source>Search</source>
        <translation>搜索</translation>
    </message>
</context>
<context>
    <name>CGuideDlgClass</name>
    <message>
        <source>Close</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>Config Device and Record Schedule</source>
        <translation>配置设备和录像计划</translation>
    </message>
    <message>
        <source>HomePage</source>
        <translation>首页</translation>
    </message>
    <message>
        <source>Next</source>
        <translation>下一步</translation>
    </message>
    <message>
        <source>Previous</source>
        <translation>上一步</translation>
    </message>
</context>
<context>
    <name>CImportGroupWidget</name>
    <message>
        <source>Add Group</source>
        <translation>添加分组</translation>
    </message>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Modify</source>
        <translation>修改</translation>
    </message>
    <message>
        <source>Modify Group</source>
        <translation>修改分组</translation>
    </message>
    <message>
        <source>Move Down</source>
        <translation>下移</translation>
    </message>
    <message>
        <source>Move Up</source>
        <translation>上移</translation>
    </message>
    <message>
        <source>The operation will only delete resources in the group, the group will be kept. Are you sure want to delete?</source>
        <translation>此操作只删除分组中的资源，分组将保留。确定要删除吗？</translation>
    </message>
</context>
<context>
    <name>CImportGroupWidgetClass</name>
    <message>
        <source>Add Group</source>
        <translation>添加分组</translation>
    </message>
    <message>
        <source>Group</source>
        <translation>分组</translation>
    </message>
    <message>
        <source>No groups yet. Add one with the button above.</source>
        <translation>暂无分组，请用上方按钮添加。</translation>
    </message>
</context>
<context>
    <name>CImportResource</name>
    <message>
        <source>Alarm Input</source>
        <translation>报警输入</translation>
    </message>
    <message>
        <source>All Expand</source>
        <translation>全部展开</translation>
    </message>
    <message>
        <source>All Shrink</source>
        <translation>全部折叠</translation>
    </message>
    <message>
        <source>Encode Channel</source>
        <translation>编码通道</translation>
    </message>
    <message>
        <source>Import All</source>
        <translation>全部导入</translation>
    </message>
    <message>
        <source>Import Select</source>
        <translation>导入所选</translation>
    </message>
    <message>
        <source>List</source>
        <translation>列表</translation>
    </message>
    <message>
        <source>No devices yet. Add them on the Server tab.</source>
        <translation>暂无设备，请在“服务器”页添加。</translation>
    </message>
    <message>
        <source>Please select channel.</source>
        <translation>请选择通道。</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>Select Device</source>
        <translation>选择设备</translation>
    </message>
    <message>
        <source>Thumbnails</source>
        <translation>缩略图</translation>
    </message>
    <message>
        <source>device login failed!</source>
        <translation>设备登录失败！</translation>
    </message>
    <message>
        <source>import group failed!</source>
        <translation>导入分组失败！</translation>
    </message>
</context>
<context>
    <name>CImportResourceDialog</name>
    <message>
        <source>Import</source>
        <translation>导入</translation>
    </message>
</context>
<context>
    <name>CInputInfoClass</name>
    <message>
        <source>Name:</source>
        <translation>名称：</translation>
    </message>
</context>
<context>
    <name>CInputInfoDlg</name>
    <message>
        <source>Name cannot be empty.</source>
        <translation>名称不能为空。</translation>
    </message>
</context>
<context>
    <name>CInputPresetInfoClass</name>
    <message>
        <source>Name:</source>
        <translation>名称：</translation>
    </message>
</context>
<context>
    <name>CInputPresetInfoDlg</name>
    <message>
        <source>Name cannot be empty.</source>
        <translation>名称不能为空。</translation>
    </message>
</context>
<context>
    <name>CIntrusionEventConfig</name>
    <message>
        <source>%</source>
        <translation>%</translation>
    </message>
    <message>
        <source>Arm Regions</source>
        <translation>布防区域</translation>
    </message>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Click and Drag</source>
        <translation>选择并拖动</translation>
    </message>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Delete All</source>
        <translation>全部删除</translation>
    </message>
    <message>
        <source>Draw Region</source>
        <translation>绘制区域</translation>
    </message>
    <message>
        <source>Duration:</source>
        <translation>持续时间：</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Enable Dual-VCA</source>
        <translation>启用双智能分析</translation>
    </message>
    <message>
        <source>Intrusion Event Configuration</source>
        <translation>区域入侵事件配置</translation>
    </message>
    <message>
        <source>Rate:</source>
        <translation>占比：</translation>
    </message>
    <message>
        <source>Region ID:</source>
        <translation>区域编号：</translation>
    </message>
    <message>
        <source>Sensitivity:</source>
        <translation>灵敏度：</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
    <message>
        <source>sec</source>
        <translation>秒</translation>
    </message>
    <message>
        <source>A region needs at least three corners.</source>
        <translation>一个区域至少需要三个顶点。</translation>
    </message>
</context>
<context>
    <name>CLiveViewController</name>
    <message>
        <source>Get stream failed, begin reconnect.</source>
        <translation>视频中断，正在重新连接。</translation>
    </message>
    <message>
        <source>No preview privilege.</source>
        <translation>您没有该摄像机的预览权限。</translation>
    </message>
    <message>
        <source>Open sound failed.</source>
        <translation>开启声音失败。</translation>
    </message>
    <message>
        <source>Reconnect successful.</source>
        <translation>重连成功。</translation>
    </message>
    <message>
        <source>Snapshot failed.</source>
        <translation>抓图失败。</translation>
    </message>
    <message>
        <source>The disk free space is not enough for recording.</source>
        <translation>磁盘剩余空间不足，无法录像。</translation>
    </message>
    <message>
        <source>The disk free space is not enough.</source>
        <translation>磁盘剩余空间不足。</translation>
    </message>
    <message>
        <source>Waiting for the camera...</source>
        <translation>正在等待摄像机响应...</translation>
    </message>
    <message>
        <source>start recording failed.</source>
        <translation>开始录像失败。</translation>
    </message>
    <message>
        <source>starts preview failed.</source>
        <translation>开始预览失败。</translation>
    </message>
    <message>
        <source>No speaker was found.</source>
        <translation>未找到扬声器。</translation>
    </message>
</context>
<context>
    <name>CLiveViewMenuMgr</name>
    <message>
        <source>10min</source>
        <translation>10 分钟</translation>
    </message>
    <message>
        <source>1min</source>
        <translation>1 分钟</translation>
    </message>
    <message>
        <source>30s</source>
        <translation>30 秒</translation>
    </message>
    <message>
        <source>3min</source>
        <translation>3 分钟</translation>
    </message>
    <message>
        <source>5min</source>
        <translation>5 分钟</translation>
    </message>
    <message>
        <source>8min</source>
        <translation>8 分钟</translation>
    </message>
    <message>
        <source>Camera Configure</source>
        <translation>摄像机配置</translation>
    </message>
    <message>
        <source>Camera State</source>
        <translation>摄像机状态</translation>
    </message>
    <message>
        <source>Close Sound</source>
        <translation>关闭声音</translation>
    </message>
    <message>
        <source>Close Window PTZ Control</source>
        <translation>关闭窗口云台控制</translation>
    </message>
    <message>
        <source>Close Zoom</source>
        <translation>关闭电子放大</translation>
    </message>
    <message>
        <source>Disable Track</source>
        <translation>停用跟踪</translation>
    </message>
    <message>
        <source>Email Snapshot</source>
        <translation>邮件发送抓图</translation>
    </message>
    <message>
        <source>Enable Track</source>
        <translation>启用跟踪</translation>
    </message>
    <message>
        <source>FishEye Expansion</source>
        <translation>鱼眼展开</translation>
    </message>
    <message>
        <source>Open Sound</source>
        <translation>开启声音</translation>
    </message>
    <message>
        <source>Open Window PTZ Control</source>
        <translation>打开窗口云台控制</translation>
    </message>
    <message>
        <source>Open Zoom</source>
        <translation>开启电子放大</translation>
    </message>
    <message>
        <source>Playback</source>
        <translation>回放</translation>
    </message>
    <message>
        <source>Print Snapshot</source>
        <translation>打印抓图</translation>
    </message>
    <message>
        <source>Snapshot</source>
        <translation>抓图</translation>
    </message>
    <message>
        <source>Start IP Talking</source>
        <translation>开始 IP 通道对讲</translation>
    </message>
    <message>
        <source>Start Preview</source>
        <translation>开始预览</translation>
    </message>
    <message>
        <source>Start Recording</source>
        <translation>开始录像</translation>
    </message>
    <message>
        <source>Start Talking</source>
        <translation>开始对讲</translation>
    </message>
    <message>
        <source>Stop IP Talking</source>
        <translation>停止 IP 通道对讲</translation>
    </message>
    <message>
        <source>Stop Preview</source>
        <translation>停止预览</translation>
    </message>
    <message>
        <source>Stop Recording</source>
        <translation>停止录像</translation>
    </message>
    <message>
        <source>Stop Talking</source>
        <translation>停止对讲</translation>
    </message>
    <message>
        <source>Synchronize Time</source>
        <translation>校时</translation>
    </message>
</context>
<context>
    <name>CLoadLogFileUi</name>
    <message>
        <source>Log Type:</source>
        <translation>日志类型：</translation>
    </message>
    <message>
        <source>LogFile Path:</source>
        <translation>日志文件路径：</translation>
    </message>
    <message>
        <source>Show or hide the filter</source>
        <translation>显示或隐藏过滤条件</translation>
    </message>
</context>
<context>
    <name>CLocalLogWidget</name>
    <message>
        <source>Backup successful.</source>
        <translation>备份成功。</translation>
    </message>
    <message>
        <source>Choose a time, then search.</source>
        <translation>请选择时间，然后搜索。</translation>
    </message>
    <message>
        <source>Client Log Lists</source>
        <translation>客户端日志列表</translation>
    </message>
    <message>
        <source>Do not support group search.</source>
        <translation>不支持按分组搜索。</translation>
    </message>
    <message>
        <source>Log Search</source>
        <translation>日志搜索</translation>
    </message>
    <message>
        <source>No log to backup.</source>
        <translation>没有可备份的日志。</translation>
    </message>
    <message>
        <source>Open file failed!</source>
        <translation>打开文件失败！</translation>
    </message>
    <message>
        <source>Please select a device.</source>
        <translation>请选择一台设备。</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>Search Failed!</source>
        <translation>搜索失败！</translation>
    </message>
    <message>
        <source>Search, view and backup of local and remote logs.</source>
        <translation>搜索、查看和备份客户端日志及服务器日志。</translation>
    </message>
    <message>
        <source>Server Log Lists</source>
        <translation>服务器日志列表</translation>
    </message>
    <message>
        <source>System resource not enough, search is stopped!</source>
        <translation>系统资源不足，搜索已停止！</translation>
    </message>
    <message>
        <source>The search failed before its end. These are not all logs.</source>
        <translation>搜索中途失败，显示的不是全部日志。</translation>
    </message>
    <message>
        <source>There is no available results.</source>
        <translation>没有符合条件的结果。</translation>
    </message>
    <message>
        <source>These are only the earliest %1 logs. Search a shorter time to see the others.</source>
        <translation>仅显示最早的 %1 条日志。请缩小时间范围以查看其余日志。</translation>
    </message>
    <message>
        <source>Writing...</source>
        <translation>正在写入...</translation>
    </message>
    <message>
        <source>The device answers slowly. These are not all logs; search a shorter time.</source>
        <translation>设备响应缓慢，以上不是全部日志，请缩小时间范围。</translation>
    </message>
</context>
<context>
    <name>CLocalLogWidgetClass</name>
    <message>
        <source>Client Logs</source>
        <translation>客户端日志</translation>
    </message>
    <message>
        <source>Export Log</source>
        <translation>备份日志</translation>
    </message>
    <message>
        <source>Log Filter</source>
        <translation>日志过滤</translation>
    </message>
    <message>
        <source>Log Search</source>
        <translation>日志搜索</translation>
    </message>
    <message>
        <source>Search</source>
        <translation>搜索</translation>
    </message>
    <message>
        <source>Server Logs</source>
        <translation>服务器日志</translation>
    </message>
    <message>
        <source>Servers</source>
        <translation>服务器</translation>
    </message>
    <message>
        <source>Show or hide the filter</source>
        <translation>显示或隐藏过滤条件</translation>
    </message>
    <message>
        <source>Start Time:</source>
        <translation>开始时间：</translation>
    </message>
    <message>
        <source>Stop Time:</source>
        <translation>结束时间：</translation>
    </message>
</context>
<context>
    <name>CLockDlg</name>
    <message>
        <source>Software currently be locked.</source>
        <translation>软件已锁定。</translation>
    </message>
</context>
<context>
    <name>CLockDlgUi</name>
    <message>
        <source>UnLock</source>
        <translation>解锁</translation>
    </message>
</context>
<context>
    <name>CLockWnd</name>
    <message>
        <source>Incorrect username or password, please try again.</source>
        <translation>用户名或密码错误，请重试。</translation>
    </message>
    <message>
        <source>Password cannot be empty.</source>
        <translation>密码不能为空。</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>密码：</translation>
    </message>
    <message>
        <source>UnLock</source>
        <translation>解锁</translation>
    </message>
    <message>
        <source>User Name:</source>
        <translation>用户名：</translation>
    </message>
    <message>
        <source>User name cannot be empty.</source>
        <translation>用户名不能为空。</translation>
    </message>
</context>
<context>
    <name>CLogBackup</name>
    <message>
        <source>Backup</source>
        <translation>备份</translation>
    </message>
    <message>
        <source>Backup Log</source>
        <translation>备份日志</translation>
    </message>
    <message>
        <source>File path cannot be empty.</source>
        <translation>文件路径不能为空。</translation>
    </message>
    <message>
        <source>Select Log Backup File</source>
        <translation>选择日志备份文件</translation>
    </message>
    <message>
        <source>The file already exists. Do you want to replace it?</source>
        <translation>文件已存在，是否替换？</translation>
    </message>
    <message>
        <source>This is a folder. Add a file name.</source>
        <translation>这是文件夹，请加上文件名。</translation>
    </message>
    <message>
        <source>The client keeps its settings in this file. Choose another name.</source>
        <translation>客户端的设置保存在此文件中，请选择其他名称。</translation>
    </message>
</context>
<context>
    <name>CLogDisplayCtrl</name>
    <message>
        <source> is not exist.</source>
        <translation> 不存在。</translation>
    </message>
    <message>
        <source>Channel Name</source>
        <translation>通道名称</translation>
    </message>
    <message>
        <source>Comment</source>
        <translation>备注</translation>
    </message>
    <message>
        <source>Description</source>
        <translation>描述</translation>
    </message>
    <message>
        <source>Group Name</source>
        <translation>分组名称</translation>
    </message>
    <message>
        <source>Local Operator</source>
        <translation>本地操作用户</translation>
    </message>
    <message>
        <source>Log Description</source>
        <translation>日志描述</translation>
    </message>
    <message>
        <source>Log Type</source>
        <translation>日志类型</translation>
    </message>
    <message>
        <source>Major Type</source>
        <translation>主类型</translation>
    </message>
    <message>
        <source>Minor Type</source>
        <translation>次类型</translation>
    </message>
    <message>
        <source>Object Name</source>
        <translation>对象名称</translation>
    </message>
    <message>
        <source>Object Type</source>
        <translation>对象类型</translation>
    </message>
    <message>
        <source>Operation</source>
        <translation>操作</translation>
    </message>
    <message>
        <source>Operation time</source>
        <translation>操作时间</translation>
    </message>
    <message>
        <source>Page</source>
        <translation>页码</translation>
    </message>
    <message>
        <source>Preview</source>
        <translation>预览</translation>
    </message>
    <message>
        <source>Remote Host Address</source>
        <translation>远程主机地址</translation>
    </message>
    <message>
        <source>Remote Operator</source>
        <translation>远程操作用户</translation>
    </message>
    <message>
        <source>Server Name</source>
        <translation>服务器名称</translation>
    </message>
    <message>
        <source>Server Type</source>
        <translation>服务器类型</translation>
    </message>
    <message>
        <source>The file</source>
        <translation>文件</translation>
    </message>
    <message>
        <source>Total</source>
        <translation>总数</translation>
    </message>
    <message>
        <source>User Name</source>
        <translation>用户名</translation>
    </message>
</context>
<context>
    <name>CLossWatch</name>
    <message>
        <source>Off guard in &quot;Device Setalarm&quot;, no alarms from: %1</source>
        <translation>在“设备布防”中未布防，收不到报警：%1</translation>
    </message>
    <message>
        <source>Offline, no alarms from: %1</source>
        <translation>离线，收不到报警：%1</translation>
    </message>
    <message>
        <source>Online again: %1</source>
        <translation>已恢复在线：%1</translation>
    </message>
</context>
<context>
    <name>CModifyCameraDlg</name>
    <message>
        <source>Camera Type:</source>
        <translation>码流类型：</translation>
    </message>
    <message>
        <source>Copy to ...</source>
        <translation>复制到...</translation>
    </message>
    <message>
        <source>Encryption Key:</source>
        <translation>加密密钥：</translation>
    </message>
    <message>
        <source>MCAST</source>
        <translation>多播</translation>
    </message>
    <message>
        <source>Main Stream</source>
        <translation>主码流</translation>
    </message>
    <message>
        <source>Modify camera connection parameters failed, failed list:</source>
        <translation>修改摄像机连接参数失败，失败列表：</translation>
    </message>
    <message>
        <source>Name cannot be empty.</source>
        <translation>名称不能为空。</translation>
    </message>
    <message>
        <source>Name:</source>
        <translation>名称：</translation>
    </message>
    <message>
        <source>Protocol:</source>
        <translation>协议：</translation>
    </message>
    <message>
        <source>RTSP Over HTTP</source>
        <translation>RTSP Over HTTP</translation>
    </message>
    <message>
        <source>Save successful. It will take effect after reconnecting.</source>
        <translation>保存成功，重新连接后生效。</translation>
    </message>
    <message>
        <source>Stream Media Server Management</source>
        <translation>流媒体服务器管理</translation>
    </message>
    <message>
        <source>Stream Media Server:</source>
        <translation>流媒体服务器：</translation>
    </message>
    <message>
        <source>Stream Media Servers</source>
        <translation>流媒体服务器</translation>
    </message>
    <message>
        <source>Sub Stream</source>
        <translation>子码流</translation>
    </message>
    <message>
        <source>TCP</source>
        <translation>TCP</translation>
    </message>
    <message>
        <source>The Third Stream</source>
        <translation>第三码流</translation>
    </message>
    <message>
        <source>Transcoded Stream</source>
        <translation>转码码流</translation>
    </message>
    <message>
        <source>UDP</source>
        <translation>UDP</translation>
    </message>
    <message>
        <source>Use Stream Media Server</source>
        <translation>使用流媒体服务器</translation>
    </message>
    <message>
        <source>There is nothing to copy: nothing was changed here.</source>
        <translation>没有可复制的内容：此处未作任何修改。</translation>
    </message>
    <message>
        <source>Only what you change for %1 will be copied to others.</source>
        <translation>只会将您对 %1 所做的修改复制到其他对象。</translation>
    </message>
</context>
<context>
    <name>CMotionEventConfig</name>
    <message>
        <source>All Area</source>
        <translation>全部区域</translation>
    </message>
    <message>
        <source>Arm Regions</source>
        <translation>布防区域</translation>
    </message>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Configuration:</source>
        <translation>配置模式：</translation>
    </message>
    <message>
        <source>Delete All</source>
        <translation>全部删除</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Enable Motion Dynamic Analysis</source>
        <translation>启用移动侦测动态分析</translation>
    </message>
    <message>
        <source>Expert</source>
        <translation>专家</translation>
    </message>
    <message>
        <source>Motion Detection Event Configuration</source>
        <translation>移动侦测事件配置</translation>
    </message>
    <message>
        <source>Normal</source>
        <translation>普通</translation>
    </message>
    <message>
        <source>Sensitivity:</source>
        <translation>灵敏度：</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
    <message>
        <source>Draw an area first: without one the camera detects nothing.</source>
        <translation>请先绘制区域：没有区域，摄像机什么也检测不到。</translation>
    </message>
</context>
<context>
    <name>CMotionExpertPanel</name>
    <message>
        <source>Area%1</source>
        <translation>区域%1</translation>
    </message>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Delete All</source>
        <translation>全部删除</translation>
    </message>
    <message>
        <source>End Time:</source>
        <translation>结束时间：</translation>
    </message>
    <message>
        <source>Proportion of Object on Area:</source>
        <translation>目标占比：</translation>
    </message>
    <message>
        <source>Region ID:</source>
        <translation>区域编号：</translation>
    </message>
    <message>
        <source>Sensitivity:</source>
        <translation>灵敏度：</translation>
    </message>
    <message>
        <source>Start Time:</source>
        <translation>开始时间：</translation>
    </message>
    <message>
        <source>Switch Day and Night Settings:</source>
        <translation>日夜参数转换：</translation>
    </message>
    <message>
        <source>Switch Day and Night:</source>
        <translation>白天或夜晚：</translation>
    </message>
    <message>
        <source>The start time should be earlier than end time.</source>
        <translation>开始时间应早于结束时间。</translation>
    </message>
    <message>
        <source>autoSwitch</source>
        <translation>自动切换</translation>
    </message>
    <message>
        <source>day</source>
        <translation>白天</translation>
    </message>
    <message>
        <source>night</source>
        <translation>夜晚</translation>
    </message>
    <message>
        <source>off</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>scheduleSwitch</source>
        <translation>定时切换</translation>
    </message>
</context>
<context>
    <name>CMutiPrintDialog</name>
    <message>
        <source>Camera Name</source>
        <translation>摄像机名称</translation>
    </message>
    <message>
        <source>Capture</source>
        <translation>抓图</translation>
    </message>
    <message>
        <source>Capture Time</source>
        <translation>抓图时间</translation>
    </message>
    <message>
        <source>Description Information</source>
        <translation>描述信息</translation>
    </message>
    <message>
        <source>Image Preview</source>
        <translation>图片预览</translation>
    </message>
    <message>
        <source>Print</source>
        <translation>打印</translation>
    </message>
    <message>
        <source>Print Capture</source>
        <translation>打印抓图</translation>
    </message>
</context>
<context>
    <name>CNVRManage</name>
    <message>
        <source>Are you sure you want to add all online devices?</source>
        <translation>确定要添加所有在线设备吗？</translation>
    </message>
    <message>
        <source>Device is offline</source>
        <translation>设备离线</translation>
    </message>
    <message>
        <source>Hide</source>
        <translation>收起</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>No storage servers</source>
        <translation>没有存储服务器</translation>
    </message>
    <message>
        <source>Online device (%1)</source>
        <translation>在线设备（%1）</translation>
    </message>
    <message>
        <source>Show</source>
        <translation>展开</translation>
    </message>
    <message>
        <source>remote config</source>
        <translation>远程配置</translation>
    </message>
</context>
<context>
    <name>COnlineDeviceModel</name>
    <message>
        <source>Be Added</source>
        <translation>已添加</translation>
    </message>
    <message>
        <source>Device Type</source>
        <translation>设备类型</translation>
    </message>
    <message>
        <source>IP</source>
        <translation>IP</translation>
    </message>
    <message>
        <source>No</source>
        <translation>否</translation>
    </message>
    <message>
        <source>Port</source>
        <translation>端口</translation>
    </message>
    <message>
        <source>Serial No.</source>
        <translation>序列号</translation>
    </message>
    <message>
        <source>Start Time</source>
        <translation>启动时间</translation>
    </message>
    <message>
        <source>Yes</source>
        <translation>是</translation>
    </message>
</context>
<context>
    <name>CPTZAddPatrolPath</name>
    <message>
        <source>Patrol Speed:</source>
        <translation>巡航速度：</translation>
    </message>
    <message>
        <source>Patrol Time:</source>
        <translation>巡航时间：</translation>
    </message>
    <message>
        <source>Preset:</source>
        <translation>预置点：</translation>
    </message>
</context>
<context>
    <name>CPTZControlClass</name>
    <message>
        <source>3D Positioning</source>
        <translation>3D 定位</translation>
    </message>
    <message>
        <source>Focus Far</source>
        <translation>聚焦远</translation>
    </message>
    <message>
        <source>Focus Near</source>
        <translation>聚焦近</translation>
    </message>
    <message>
        <source>Iris Close</source>
        <translation>光圈减小</translation>
    </message>
    <message>
        <source>Iris Open</source>
        <translation>光圈增大</translation>
    </message>
    <message>
        <source>Lens Initialization</source>
        <translation>镜头初始化</translation>
    </message>
    <message>
        <source>Light</source>
        <translation>灯光</translation>
    </message>
    <message>
        <source>Manual Track</source>
        <translation>手动跟踪</translation>
    </message>
    <message>
        <source>One-Touch Focus</source>
        <translation>一键聚焦</translation>
    </message>
    <message>
        <source>Wiper</source>
        <translation>雨刷</translation>
    </message>
    <message>
        <source>Zoom In</source>
        <translation>放大</translation>
    </message>
    <message>
        <source>Zoom Out</source>
        <translation>缩小</translation>
    </message>
</context>
<context>
    <name>CPTZControlDialog</name>
    <message>
        <source>PTZ</source>
        <translation>云台</translation>
    </message>
</context>
<context>
    <name>CPTZControlWnd</name>
    <message>
        <source>Patrol</source>
        <translation>巡航</translation>
    </message>
    <message>
        <source>Pattern</source>
        <translation>轨迹</translation>
    </message>
    <message>
        <source>Preset</source>
        <translation>预置点</translation>
    </message>
</context>
<context>
    <name>CPTZPatrolTab</name>
    <message>
        <source>Add patrol point</source>
        <translation>添加巡航点</translation>
    </message>
    <message>
        <source>Call Patrol</source>
        <translation>调用巡航</translation>
    </message>
    <message>
        <source>Modify patrol point</source>
        <translation>修改巡航点</translation>
    </message>
    <message>
        <source>Stop Patrol</source>
        <translation>停止巡航</translation>
    </message>
    <message>
        <source>Track</source>
        <translation>路径</translation>
    </message>
</context>
<context>
    <name>CPTZPatternTab</name>
    <message>
        <source>Call Pattern</source>
        <translation>调用轨迹</translation>
    </message>
    <message>
        <source>Clear all patterns</source>
        <translation>清除所有轨迹</translation>
    </message>
    <message>
        <source>Clear current pattern</source>
        <translation>清除当前轨迹</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Please stop recording pattern!</source>
        <translation>请先停止记录轨迹！</translation>
    </message>
    <message>
        <source>Start Recording Pattern</source>
        <translation>开始记录轨迹</translation>
    </message>
    <message>
        <source>Stop Pattern</source>
        <translation>停止轨迹</translation>
    </message>
    <message>
        <source>Stop Recording Pattern</source>
        <translation>停止记录轨迹</translation>
    </message>
</context>
<context>
    <name>CPTZPresetTab</name>
    <message>
        <source>Add Preset</source>
        <translation>添加预置点</translation>
    </message>
    <message>
        <source>Add/Modify Preset</source>
        <translation>添加/修改预置点</translation>
    </message>
    <message>
        <source>Are you sure want to delete?</source>
        <translation>确定要删除吗？</translation>
    </message>
    <message>
        <source>Call Preset</source>
        <translation>调用预置点</translation>
    </message>
    <message>
        <source>Delete preset failed: </source>
        <translation>删除预置点失败：</translation>
    </message>
    <message>
        <source>Delete preset success.</source>
        <translation>删除预置点成功。</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Modify Preset</source>
        <translation>修改预置点</translation>
    </message>
    <message>
        <source>Name</source>
        <translation>名称</translation>
    </message>
    <message>
        <source>No.</source>
        <translation>序号</translation>
    </message>
    <message>
        <source>Preset </source>
        <translation>预置点 </translation>
    </message>
    <message>
        <source>Remove Preset</source>
        <translation>删除预置点</translation>
    </message>
    <message>
        <source>The name of the preset could not be saved.</source>
        <translation>无法保存预置点名称。</translation>
    </message>
    <message>
        <source>This preset name already exist.</source>
        <translation>该预置点名称已存在。</translation>
    </message>
</context>
<context>
    <name>CPirAlarmEventConfig</name>
    <message>
        <source>Alarm Name:</source>
        <translation>报警名称：</translation>
    </message>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>PIR Alarm Event Configuration</source>
        <translation>PIR 报警事件配置</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
</context>
<context>
    <name>CPlayerSizes</name>
    <message>
        <source>Maximize</source>
        <translation>最大化</translation>
    </message>
    <message>
        <source>Restore</source>
        <translation>还原</translation>
    </message>
</context>
<context>
    <name>CPublicClientController</name>
    <message>
        <source>Starting the voice talk failed.</source>
        <translation>开始语音对讲失败。</translation>
    </message>
    <message>
        <source>Switching the tracking failed.</source>
        <translation>切换跟踪失败。</translation>
    </message>
    <message>
        <source>Switching the tracking...</source>
        <translation>正在切换跟踪...</translation>
    </message>
    <message>
        <source>Synchronizing the time failed.</source>
        <translation>校时失败。</translation>
    </message>
    <message>
        <source>Synchronizing the time...</source>
        <translation>正在校时...</translation>
    </message>
    <message>
        <source>The time has been synchronized.</source>
        <translation>校时成功。</translation>
    </message>
    <message>
        <source>This device belongs to another device type. Delete it here and add it there.</source>
        <translation>该设备属于其他设备类型，请在此删除，再添加到对应类型下。</translation>
    </message>
    <message>
        <source>You do not have the right to do this.</source>
        <translation>您没有执行此操作的权限。</translation>
    </message>
</context>
<context>
    <name>CQuitClass</name>
    <message>
        <source>Are you sure you want to exit?</source>
        <translation>确定要退出吗？</translation>
    </message>
</context>
<context>
    <name>CRecordChannelTable</name>
    <message>
        <source>Channel Record Linkage</source>
        <translation>通道录像联动</translation>
    </message>
</context>
<context>
    <name>CRecordSchedule</name>
    <message>
        <source>Advanced Settings</source>
        <translation>高级设置</translation>
    </message>
    <message>
        <source>Copy to...</source>
        <translation>复制到...</translation>
    </message>
    <message>
        <source>Record Schedule</source>
        <translation>录像计划</translation>
    </message>
    <message>
        <source>Record Schedule:</source>
        <translation>录像计划：</translation>
    </message>
    <message>
        <source>Related HDD No.:</source>
        <translation>关联硬盘号：</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>保存</translation>
    </message>
    <message>
        <source>Snapshot Schedule</source>
        <translation>抓图计划</translation>
    </message>
    <message>
        <source>Snapshot Schedule:</source>
        <translation>抓图计划：</translation>
    </message>
    <message>
        <source>Storage Server Management</source>
        <translation>存储服务器管理</translation>
    </message>
    <message>
        <source>Storage Server Record</source>
        <translation>存储服务器录像</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
    <message>
        <source>Use Encode Server Storage</source>
        <translation>使用编码设备存储</translation>
    </message>
    <message>
        <source>Use Storage Server:</source>
        <translation>使用存储服务器：</translation>
    </message>
</context>
<context>
    <name>CRemoteConfigDialog</name>
    <message>
        <source>Address</source>
        <translation>地址</translation>
    </message>
    <message>
        <source>Equipment</source>
        <translation>设备资源</translation>
    </message>
    <message>
        <source>Name</source>
        <translation>名称</translation>
    </message>
    <message>
        <source>Restart Device</source>
        <translation>重启设备</translation>
    </message>
    <message>
        <source>Serial No.</source>
        <translation>序列号</translation>
    </message>
    <message>
        <source>Synchronize Time</source>
        <translation>校时</translation>
    </message>
</context>
<context>
    <name>CResourceMgr</name>
    <message>
        <source>Group</source>
        <translation>分组</translation>
    </message>
    <message>
        <source>Server</source>
        <translation>服务器</translation>
    </message>
</context>
<context>
    <name>CSMSConfigDlg</name>
    <message>
        <source>Stream Media Server Config</source>
        <translation>流媒体服务器配置</translation>
    </message>
</context>
<context>
    <name>CSMSManage</name>
    <message>
        <source>No stream media servers</source>
        <translation>没有流媒体服务器</translation>
    </message>
    <message>
        <source>config</source>
        <translation>配置</translation>
    </message>
</context>
<context>
    <name>CSaveAs</name>
    <message>
        <source>Files:</source>
        <translation>文件：</translation>
    </message>
    <message>
        <source>Hard disk space is not enough.</source>
        <translation>硬盘空间不足。</translation>
    </message>
    <message>
        <source>Image Files</source>
        <translation>图片文件</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Save as</source>
        <translation>另存为</translation>
    </message>
    <message>
        <source>Save as failed!</source>
        <translation>另存失败！</translation>
    </message>
    <message>
        <source>Save as successed.</source>
        <translation>另存成功。</translation>
    </message>
    <message>
        <source>Some files are already exist, do you want overwrite them?</source>
        <translation>部分文件已存在，是否覆盖？</translation>
    </message>
    <message>
        <source>Video Files</source>
        <translation>视频文件</translation>
    </message>
    <message>
        <source>Writing...</source>
        <translation>正在写入...</translation>
    </message>
</context>
<context>
    <name>CSceneChangeEventConfig</name>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Scene Change Event Configuration</source>
        <translation>场景变更事件配置</translation>
    </message>
    <message>
        <source>Sensitivity:</source>
        <translation>灵敏度：</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
</context>
<context>
    <name>CScheduleChoice</name>
    <message>
        <source>Failed to save the templates.</source>
        <translation>保存模板失败。</translation>
    </message>
    <message>
        <source>This template has no times yet.</source>
        <translation>此模板还没有时间段。</translation>
    </message>
    <message>
        <source>This schedule has no times yet.</source>
        <translation>此计划还没有时间段。</translation>
    </message>
</context>
<context>
    <name>CScheduleSave</name>
    <message>
        <source>Login failed!</source>
        <translation>登录失败！</translation>
    </message>
    <message>
        <source>Set storage server record parameters failed!</source>
        <translation>设置存储服务器录像参数失败！</translation>
    </message>
    <message>
        <source>The previous storage server is offline and still has the camera&apos;s channel. Delete the channel there when the server is back.</source>
        <translation>原存储服务器离线，其上仍保留该摄像机的通道。服务器恢复在线后，请在其上删除该通道。</translation>
    </message>
    <message>
        <source>The settings to be copied could not be read.</source>
        <translation>未能读取要复制的设置。</translation>
    </message>
    <message>
        <source>Choose the storage server that is to record the camera.</source>
        <translation>请选择用于录制该摄像机的存储服务器。</translation>
    </message>
    <message>
        <source>The camera to be copied has no storage server.</source>
        <translation>要复制的摄像机没有存储服务器。</translation>
    </message>
    <message>
        <source>Set storage server channel failed!</source>
        <translation>设置存储服务器通道失败！</translation>
    </message>
    <message>
        <source>The storage server no longer has a channel for this camera, and does not record it.</source>
        <translation>存储服务器上已没有该摄像机的通道，不再录制该摄像机。</translation>
    </message>
    <message>
        <source>The camera&apos;s recording was not switched off, since nothing else is known to record it.</source>
        <translation>未关闭该摄像机的录像，因为未确认有其他设备在录制它。</translation>
    </message>
</context>
<context>
    <name>CSendEmailDlg</name>
    <message>
        <source>Attachments:</source>
        <translation>附件：</translation>
    </message>
    <message>
        <source>Enter one to three e-mail addresses, separated by semicolons.</source>
        <translation>请输入一至三个邮件地址，以分号分隔。</translation>
    </message>
    <message>
        <source>Send</source>
        <translation>发送</translation>
    </message>
    <message>
        <source>Send E-mail</source>
        <translation>发送邮件</translation>
    </message>
    <message>
        <source>Subject:</source>
        <translation>主题：</translation>
    </message>
    <message>
        <source>Text:</source>
        <translation>正文：</translation>
    </message>
    <message>
        <source>To:</source>
        <translation>收件人：</translation>
    </message>
</context>
<context>
    <name>CServerList</name>
    <message>
        <source>No row contains &quot;%1&quot;.</source>
        <translation>没有包含“%1”的设备。</translation>
    </message>
</context>
<context>
    <name>CServerMoreConditionDlg</name>
    <message>
        <source>Channel Name:</source>
        <translation>通道名称：</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>描述：</translation>
    </message>
    <message>
        <source>Filter by Condition:</source>
        <translation>按条件过滤：</translation>
    </message>
    <message>
        <source>Filter by Keyword:</source>
        <translation>按关键字过滤：</translation>
    </message>
    <message>
        <source>Local Operator:</source>
        <translation>本地操作用户：</translation>
    </message>
    <message>
        <source>Major Type:</source>
        <translation>主类型：</translation>
    </message>
    <message>
        <source>Minor Type:</source>
        <translation>次类型：</translation>
    </message>
    <message>
        <source>Operation Time:</source>
        <translation>操作时间：</translation>
    </message>
    <message>
        <source>Remote Host Address:</source>
        <translation>远程主机地址：</translation>
    </message>
    <message>
        <source>Remote Operator:</source>
        <translation>远程操作用户：</translation>
    </message>
    <message>
        <source>Server Log Filter</source>
        <translation>服务器日志过滤</translation>
    </message>
    <message>
        <source>keyword...</source>
        <translation>关键字...</translation>
    </message>
</context>
<context>
    <name>CServerPage</name>
    <message>
        <source>Add</source>
        <translation>添加</translation>
    </message>
    <message>
        <source>Are you sure you want to delete selected device?</source>
        <translation>确定要删除所选设备吗？</translation>
    </message>
    <message>
        <source>Devices number already achieved maximum.</source>
        <translation>设备数量已达上限。</translation>
    </message>
    <message>
        <source>Devices number will achieve maximum.</source>
        <translation>设备数量将超过上限。</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Management device (%1)</source>
        <translation>管理的设备（%1）</translation>
    </message>
    <message>
        <source>Modify</source>
        <translation>修改</translation>
    </message>
    <message>
        <source>Modify device failed!</source>
        <translation>修改设备失败！</translation>
    </message>
    <message>
        <source>The addresses %1 to %2 were not added: there is room for only %3 more.</source>
        <translation>%1 至 %2 均未添加。剩余可添加数量：%3</translation>
    </message>
    <message>
        <source>create device failed!</source>
        <translation>添加设备失败！</translation>
    </message>
</context>
<context>
    <name>CSnapShotDisplayPicture</name>
    <message>
        <source>File does not exist.</source>
        <translation>文件不存在。</translation>
    </message>
    <message>
        <source>Local Snapshot Files</source>
        <translation>本地抓图文件</translation>
    </message>
    <message>
        <source>No group or camera is selected.</source>
        <translation>未选择分组或摄像机。</translation>
    </message>
    <message>
        <source>Picture</source>
        <translation>图片</translation>
    </message>
    <message>
        <source>Size(KB):</source>
        <translation>大小（KB）：</translation>
    </message>
    <message>
        <source>Snapshot</source>
        <translation>抓图</translation>
    </message>
    <message>
        <source>Snapshot File does not exist.</source>
        <translation>抓图文件不存在。</translation>
    </message>
    <message>
        <source>The size of file(s) should be less than 5M.</source>
        <translation>文件大小不能超过 5 MB。</translation>
    </message>
</context>
<context>
    <name>CSnapShotExplorer</name>
    <message>
        <source>Browse Snapshot Files</source>
        <translation>浏览抓图文件</translation>
    </message>
</context>
<context>
    <name>CStorageServerLink</name>
    <message>
        <source>Channels reach max.</source>
        <translation>通道数已达上限。</translation>
    </message>
    <message>
        <source>Get storage server channel failed!</source>
        <translation>获取存储服务器通道失败！</translation>
    </message>
    <message>
        <source>Get storage server record channel information failed!</source>
        <translation>获取存储服务器录像通道信息失败！</translation>
    </message>
    <message>
        <source>Get storage server record parameters failed!</source>
        <translation>获取存储服务器录像参数失败！</translation>
    </message>
    <message>
        <source>Set storage server channel failed!</source>
        <translation>设置存储服务器通道失败！</translation>
    </message>
    <message>
        <source>Set storage server record channel information failed!</source>
        <translation>设置存储服务器录像通道信息失败！</translation>
    </message>
    <message>
        <source>Set storage server record parameters failed!</source>
        <translation>设置存储服务器录像参数失败！</translation>
    </message>
    <message>
        <source>The storage server cannot store this camera&apos;s address or login.</source>
        <translation>存储服务器无法保存该摄像机的地址或登录信息。</translation>
    </message>
    <message>
        <source>The storage server still has the camera&apos;s former address or login, and may not record it. Press &quot;Save&quot; to correct that.</source>
        <translation>存储服务器仍在使用该摄像机以前的地址或登录信息，可能不会录制该摄像机。请按“保存”进行更正。</translation>
    </message>
    <message>
        <source>The device refuses the user name or password that this client has for it. Correct them in &quot;Modify Device&quot;.</source>
        <translation>设备拒绝本客户端所存的用户名或密码。请在“修改设备”中更正。</translation>
    </message>
</context>
<context>
    <name>CStorageServerModel</name>
    <message>
        <source>StorageServers</source>
        <translation>存储服务器</translation>
    </message>
</context>
<context>
    <name>CStreamPlayStateBar</name>
    <message>
        <source>Alarm Record</source>
        <translation>报警录像</translation>
    </message>
    <message>
        <source>Alarm | Motion Record</source>
        <translation>报警或移动侦测录像</translation>
    </message>
    <message>
        <source>Audio Exception Alarm</source>
        <translation>音频异常报警</translation>
    </message>
    <message>
        <source>Audio Mutation Alarm</source>
        <translation>声强突变报警</translation>
    </message>
    <message>
        <source>Defocus Alarm</source>
        <translation>虚焦报警</translation>
    </message>
    <message>
        <source>Face Detection Alarm</source>
        <translation>人脸侦测报警</translation>
    </message>
    <message>
        <source>Help Alarm</source>
        <translation>呼救报警</translation>
    </message>
    <message>
        <source>Manual Record</source>
        <translation>手动录像</translation>
    </message>
    <message>
        <source>Mask Alarm</source>
        <translation>遮挡报警</translation>
    </message>
    <message>
        <source>Motion Alarm</source>
        <translation>移动侦测报警</translation>
    </message>
    <message>
        <source>Motion Record</source>
        <translation>移动侦测录像</translation>
    </message>
    <message>
        <source>Pir Alarm</source>
        <translation>PIR 报警</translation>
    </message>
    <message>
        <source>Scene Change Alarm</source>
        <translation>场景变更报警</translation>
    </message>
    <message>
        <source>Schedule Record</source>
        <translation>定时录像</translation>
    </message>
    <message>
        <source>Semaphore Alarm</source>
        <translation>报警输入报警</translation>
    </message>
    <message>
        <source>Signal Loss Alarm</source>
        <translation>视频丢失报警</translation>
    </message>
    <message>
        <source>VCA Enter Area</source>
        <translation>进入区域报警</translation>
    </message>
    <message>
        <source>VCA Exit Area</source>
        <translation>离开区域报警</translation>
    </message>
    <message>
        <source>VCA intrusion Alarm</source>
        <translation>区域入侵报警</translation>
    </message>
    <message>
        <source>VCA traverse plane Alarm</source>
        <translation>越界报警</translation>
    </message>
    <message>
        <source>Video Quality Diagnostics Alarm</source>
        <translation>视频质量诊断报警</translation>
    </message>
    <message>
        <source>Wireless Alarm</source>
        <translation>无线报警</translation>
    </message>
</context>
<context>
    <name>CStreamPlayWindow</name>
    <message>
        <source> stream is encrypted.  Please go to the Modify Camera interface to set the Encryption Key and restart live view.</source>
        <translation>码流已加密。请在“修改摄像机”中设置加密密钥，然后重新开始预览。</translation>
    </message>
    <message>
        <source>Get stream failed, begin reconnect.</source>
        <translation>视频中断，正在重新连接。</translation>
    </message>
    <message>
        <source>The camera has been deleted.</source>
        <translation>该摄像机已被删除。</translation>
    </message>
</context>
<context>
    <name>CSyncTimeMgr</name>
    <message>
        <source>Stopping the time synchronization...</source>
        <translation>正在停止校时...</translation>
    </message>
</context>
<context>
    <name>CSysOptWidget</name>
    <message>
        <source>ATM</source>
        <translation>ATM</translation>
    </message>
    <message>
        <source>Alarm Input:</source>
        <translation>报警输入：</translation>
    </message>
    <message>
        <source>Alarm Sound</source>
        <translation>报警声音</translation>
    </message>
    <message>
        <source>Auto Change Stream Type</source>
        <translation>自动切换码流类型</translation>
    </message>
    <message>
        <source>Automatic Login</source>
        <translation>自动登录</translation>
    </message>
    <message>
        <source>Automatic Synchronize Time:</source>
        <translation>自动校时：</translation>
    </message>
    <message>
        <source>COM Joystick:</source>
        <translation>串口摇杆：</translation>
    </message>
    <message>
        <source>Capture Mode:</source>
        <translation>抓图格式：</translation>
    </message>
    <message>
        <source>Control Keyboard COM Joystick:</source>
        <translation>控制键盘串口摇杆：</translation>
    </message>
    <message>
        <source>Control Keyboard Settings:</source>
        <translation>控制键盘设置：</translation>
    </message>
    <message>
        <source>Default</source>
        <translation>恢复默认</translation>
    </message>
    <message>
        <source>Device Abnormal:</source>
        <translation>设备异常：</translation>
    </message>
    <message>
        <source>Display Scale:</source>
        <translation>显示比例：</translation>
    </message>
    <message>
        <source>Email</source>
        <translation>电子邮件</translation>
    </message>
    <message>
        <source>Email From:</source>
        <translation>发件人地址：</translation>
    </message>
    <message>
        <source>Enable SSL</source>
        <translation>启用 SSL</translation>
    </message>
    <message>
        <source>Enable ToolBar</source>
        <translation>启用工具栏</translation>
    </message>
    <message>
        <source>File</source>
        <translation>文件</translation>
    </message>
    <message>
        <source>First Receiver:</source>
        <translation>收件人 1：</translation>
    </message>
    <message>
        <source>General</source>
        <translation>常用</translation>
    </message>
    <message>
        <source>Highlight Event Area</source>
        <translation>高亮显示事件区域</translation>
    </message>
    <message>
        <source>Images Saved to:</source>
        <translation>图片保存路径：</translation>
    </message>
    <message>
        <source>Instant Playback Time:</source>
        <translation>即时回放时间：</translation>
    </message>
    <message>
        <source>Keyboard And Joystick</source>
        <translation>键盘与摇杆</translation>
    </message>
    <message>
        <source>Log Expire After:</source>
        <translation>日志保存时间：</translation>
    </message>
    <message>
        <source>Motion:</source>
        <translation>移动侦测：</translation>
    </message>
    <message>
        <source>NVR Playback Priority</source>
        <translation>优先回放存储服务器录像</translation>
    </message>
    <message>
        <source>Network Performance:</source>
        <translation>网络性能：</translation>
    </message>
    <message>
        <source>PC Keyboard And USB Joystick Settings:</source>
        <translation>电脑键盘与 USB 摇杆设置：</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>密码：</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>播放</translation>
    </message>
    <message>
        <source>Play Performance:</source>
        <translation>播放性能：</translation>
    </message>
    <message>
        <source>Remote Configuration File Saved to:</source>
        <translation>远程配置文件保存路径：</translation>
    </message>
    <message>
        <source>Resume Preview</source>
        <translation>恢复预览</translation>
    </message>
    <message>
        <source>SMTP Port:</source>
        <translation>SMTP 端口：</translation>
    </message>
    <message>
        <source>SMTP Server:</source>
        <translation>SMTP 服务器：</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>保存</translation>
    </message>
    <message>
        <source>Second Receiver:</source>
        <translation>收件人 2：</translation>
    </message>
    <message>
        <source>Server Authentication</source>
        <translation>服务器身份验证</translation>
    </message>
    <message>
        <source>Set up a PC keyboard and a USB joystick shortcut keys for commonly used functions of the system.</source>
        <translation>为系统常用功能设置电脑键盘和 USB 摇杆的快捷键。</translation>
    </message>
    <message>
        <source>Test Email</source>
        <translation>发送测试邮件</translation>
    </message>
    <message>
        <source>Third Receiver:</source>
        <translation>收件人 3：</translation>
    </message>
    <message>
        <source>User Name:</source>
        <translation>用户名：</translation>
    </message>
    <message>
        <source>Video Abnormal:</source>
        <translation>视频异常：</translation>
    </message>
    <message>
        <source>Video Files Saved to:</source>
        <translation>录像文件保存路径：</translation>
    </message>
</context>
<context>
    <name>CSystemOptionInterface</name>
    <message>
        <source>Configure the general parameters.</source>
        <translation>配置常用参数。</translation>
    </message>
    <message>
        <source>System Option</source>
        <translation>系统配置</translation>
    </message>
</context>
<context>
    <name>CSystemOptionWidget</name>
    <message>
        <source>(Log expired time, display scale, play performance, etc.).</source>
        <translation>（日志保存时间、显示比例、播放性能等）。</translation>
    </message>
    <message>
        <source>Configure Email sending/receiving parameters.</source>
        <translation>配置邮件收发参数。</translation>
    </message>
    <message>
        <source>Configure alarm sound for motion detection, video abnormal,</source>
        <translation>配置移动侦测、视频异常、</translation>
    </message>
    <message>
        <source>Configure general settings of Sentrel</source>
        <translation>配置 Sentrel 的常用设置</translation>
    </message>
    <message>
        <source>Configure the control keyboard&apos;s COM joystick,</source>
        <translation>配置控制键盘的串口摇杆、</translation>
    </message>
    <message>
        <source>Configure the saving path for record files, captured images,</source>
        <translation>配置录像文件、抓取的图片、</translation>
    </message>
    <message>
        <source>Do you want to save the modified system settings?</source>
        <translation>系统配置已修改，是否保存？</translation>
    </message>
    <message>
        <source>Email Test</source>
        <translation>邮件测试</translation>
    </message>
    <message>
        <source>Email test send successful.</source>
        <translation>测试邮件发送成功。</translation>
    </message>
    <message>
        <source>Failed to Load %1.</source>
        <translation>加载“%1”失败。</translation>
    </message>
    <message>
        <source>File does not exist.</source>
        <translation>文件不存在。</translation>
    </message>
    <message>
        <source>From now on video files are saved in the new folder.</source>
        <translation>此后，视频文件将保存到新文件夹。</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Local Parameters Settings</source>
        <translation>本地参数设置</translation>
    </message>
    <message>
        <source>Not all defaults were restored.</source>
        <translation>未能恢复全部默认值。</translation>
    </message>
    <message>
        <source>PC keyboard and USB joystick shortcuts, etc.</source>
        <translation>电脑键盘和 USB 摇杆的快捷键等。</translation>
    </message>
    <message>
        <source>Save successful.</source>
        <translation>保存成功。</translation>
    </message>
    <message>
        <source>Sending the test e-mail...</source>
        <translation>正在发送测试邮件...</translation>
    </message>
    <message>
        <source>System Option</source>
        <translation>系统配置</translation>
    </message>
    <message>
        <source>The highlight event area is modified, please replay the video.</source>
        <translation>事件区域高亮设置已修改，请重新播放录像。</translation>
    </message>
    <message>
        <source>The network performance modified, please re-preview.</source>
        <translation>网络性能已修改，请重新预览。</translation>
    </message>
    <message>
        <source>The play performance modified, please replay the videos.</source>
        <translation>播放性能已修改，请重新播放录像。</translation>
    </message>
    <message>
        <source>alarm input and device abnormal.</source>
        <translation>报警输入和设备异常的报警声音。</translation>
    </message>
    <message>
        <source>construct email failed.</source>
        <translation>创建邮件失败。</translation>
    </message>
    <message>
        <source>remote configuration files, etc.</source>
        <translation>远程配置文件等的保存路径。</translation>
    </message>
    <message>
        <source>send email failed.</source>
        <translation>发送邮件失败。</translation>
    </message>
    <message>
        <source>No speaker was found.</source>
        <translation>未找到扬声器。</translation>
    </message>
    <message>
        <source>The sound cannot be played.</source>
        <translation>无法播放该声音。</translation>
    </message>
</context>
<context>
    <name>CSystemStatusWidget</name>
    <message>
        <source>CPU:</source>
        <translation>CPU：</translation>
    </message>
    <message>
        <source>Memory:</source>
        <translation>内存：</translation>
    </message>
    <message>
        <source>Network:</source>
        <translation>网络：</translation>
    </message>
</context>
<context>
    <name>CTAVEXManageClass</name>
    <message>
        <source>Add all</source>
        <translation>全部添加</translation>
    </message>
    <message>
        <source>Add device</source>
        <translation>添加设备</translation>
    </message>
    <message>
        <source>Add to client</source>
        <translation>添加至客户端</translation>
    </message>
    <message>
        <source>Comeback</source>
        <translation>恢复默认密码</translation>
    </message>
    <message>
        <source>Config</source>
        <translation>配置</translation>
    </message>
    <message>
        <source>Management device</source>
        <translation>管理的设备</translation>
    </message>
    <message>
        <source>Modify</source>
        <translation>修改</translation>
    </message>
    <message>
        <source>Modify netinfo</source>
        <translation>修改网络信息</translation>
    </message>
    <message>
        <source>No storage servers answer on the local network</source>
        <translation>局域网内没有存储服务器应答</translation>
    </message>
    <message>
        <source>Online device</source>
        <translation>在线设备</translation>
    </message>
    <message>
        <source>Refresh Every 15s</source>
        <translation>刷新（每 15 秒自动刷新）</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Restores the default password of the selected device</source>
        <translation>恢复所选设备的默认密码</translation>
    </message>
    <message>
        <source>Search</source>
        <translation>搜索</translation>
    </message>
</context>
<context>
    <name>CTagEditDialogUi</name>
    <message>
        <source>Tag Name:</source>
        <translation>标签名称：</translation>
    </message>
    <message>
        <source>Time:</source>
        <translation>时间：</translation>
    </message>
</context>
<context>
    <name>CTamperEventConfig</name>
    <message>
        <source>All Area</source>
        <translation>全部区域</translation>
    </message>
    <message>
        <source>Arm Regions</source>
        <translation>布防区域</translation>
    </message>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Camera Linkage:</source>
        <translation>联动摄像机：</translation>
    </message>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Sensitivity:</source>
        <translation>灵敏度：</translation>
    </message>
    <message>
        <source>Tampering Detection Event Configuration</source>
        <translation>遮挡报警事件配置</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
</context>
<context>
    <name>CTraverseEventConfig</name>
    <message>
        <source>Arm Regions</source>
        <translation>布防区域</translation>
    </message>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Click and Drag</source>
        <translation>选择并拖动</translation>
    </message>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Delete All</source>
        <translation>全部删除</translation>
    </message>
    <message>
        <source>Direction:</source>
        <translation>方向：</translation>
    </message>
    <message>
        <source>Draw Line</source>
        <translation>绘制警戒线</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Enable Dual-VCA</source>
        <translation>启用双智能分析</translation>
    </message>
    <message>
        <source>Line ID:</source>
        <translation>警戒线编号：</translation>
    </message>
    <message>
        <source>Sensitivity:</source>
        <translation>灵敏度：</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
    <message>
        <source>Traverse Plane Event Configuration</source>
        <translation>越界侦测事件配置</translation>
    </message>
</context>
<context>
    <name>CUserCom</name>
    <message>
        <source>Administrator</source>
        <translation>管理员</translation>
    </message>
    <message>
        <source>Alarm Host Management</source>
        <translation>报警主机管理</translation>
    </message>
    <message>
        <source>Backup Local Record File</source>
        <translation>备份本地录像</translation>
    </message>
    <message>
        <source>Backup Local Snapshot File</source>
        <translation>备份本地抓图</translation>
    </message>
    <message>
        <source>Broadcast</source>
        <translation>广播</translation>
    </message>
    <message>
        <source>Camera Configuration</source>
        <translation>摄像机配置</translation>
    </message>
    <message>
        <source>Close Software</source>
        <translation>关闭软件</translation>
    </message>
    <message>
        <source>Decoder Management</source>
        <translation>解码器管理</translation>
    </message>
    <message>
        <source>Device Management</source>
        <translation>设备管理</translation>
    </message>
    <message>
        <source>Device Parameter Configuration</source>
        <translation>设备参数配置</translation>
    </message>
    <message>
        <source>Download Remote File</source>
        <translation>下载远程文件</translation>
    </message>
    <message>
        <source>Emap Parameter Configuration</source>
        <translation>电子地图参数配置</translation>
    </message>
    <message>
        <source>Event Configuration</source>
        <translation>事件配置</translation>
    </message>
    <message>
        <source>Group Management</source>
        <translation>分组管理</translation>
    </message>
    <message>
        <source>Import | Export Configuration File</source>
        <translation>导入/导出配置文件</translation>
    </message>
    <message>
        <source>Local Parameters Settings</source>
        <translation>本地参数设置</translation>
    </message>
    <message>
        <source>Matrix Management</source>
        <translation>级联服务器管理</translation>
    </message>
    <message>
        <source>NVR Management</source>
        <translation>存储服务器管理</translation>
    </message>
    <message>
        <source>Operate TVwall</source>
        <translation>电视墙操作</translation>
    </message>
    <message>
        <source>Operator</source>
        <translation>操作员</translation>
    </message>
    <message>
        <source>PTZ Control</source>
        <translation>云台控制</translation>
    </message>
    <message>
        <source>Playback Remote File</source>
        <translation>回放远程文件</translation>
    </message>
    <message>
        <source>Preview</source>
        <translation>预览</translation>
    </message>
    <message>
        <source>Record</source>
        <translation>录像</translation>
    </message>
    <message>
        <source>Remote Record</source>
        <translation>远程录像</translation>
    </message>
    <message>
        <source>Send Email</source>
        <translation>发送邮件</translation>
    </message>
    <message>
        <source>Set Record Schedule</source>
        <translation>设置录像计划</translation>
    </message>
    <message>
        <source>Snapshot</source>
        <translation>抓图</translation>
    </message>
    <message>
        <source>Stream Media Server Management</source>
        <translation>流媒体服务器管理</translation>
    </message>
    <message>
        <source>Super User</source>
        <translation>超级用户</translation>
    </message>
    <message>
        <source>Synchronize Time</source>
        <translation>校时</translation>
    </message>
    <message>
        <source>TVwall Parameter Configuration</source>
        <translation>电视墙参数配置</translation>
    </message>
    <message>
        <source>User Management</source>
        <translation>用户管理</translation>
    </message>
    <message>
        <source>Voice Talk</source>
        <translation>语音对讲</translation>
    </message>
</context>
<context>
    <name>CUserConfigDlg</name>
    <message>
        <source>Add User</source>
        <translation>添加用户</translation>
    </message>
    <message>
        <source>Default Permission</source>
        <translation>默认权限</translation>
    </message>
    <message>
        <source>Modify User</source>
        <translation>修改用户</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>保存</translation>
    </message>
    <message>
        <source>related</source>
        <translation>相关资源</translation>
    </message>
</context>
<context>
    <name>CUserConfigWidget</name>
    <message>
        <source>No cameras or devices for this permission</source>
        <translation>此权限没有相关的摄像机或设备</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>密码：</translation>
    </message>
    <message>
        <source>Permissions</source>
        <translation>权限</translation>
    </message>
    <message>
        <source>User Information</source>
        <translation>用户信息</translation>
    </message>
    <message>
        <source>User Name:</source>
        <translation>用户名：</translation>
    </message>
    <message>
        <source>User Type:</source>
        <translation>用户类型：</translation>
    </message>
    <message>
        <source>Verify:</source>
        <translation>确认密码：</translation>
    </message>
</context>
<context>
    <name>CUserLoginDialog</name>
    <message>
        <source>A name cannot contain any of the following symbols(//).</source>
        <translation>名称不能包含以下字符（//）。</translation>
    </message>
    <message>
        <source>Create Super Admin Failed.</source>
        <translation>创建超级用户失败。</translation>
    </message>
    <message>
        <source>Login</source>
        <translation>登录</translation>
    </message>
    <message>
        <source>Password cannot be empty.</source>
        <translation>密码不能为空。</translation>
    </message>
    <message>
        <source>Password is incorrect.</source>
        <translation>密码错误。</translation>
    </message>
    <message>
        <source>Password you typed do not match.</source>
        <translation>两次输入的密码不一致。</translation>
    </message>
    <message>
        <source>Please register super user.</source>
        <translation>请注册超级用户。</translation>
    </message>
    <message>
        <source>Register</source>
        <translation>注册</translation>
    </message>
    <message>
        <source>Register Administrator</source>
        <translation>注册超级用户</translation>
    </message>
    <message>
        <source>The length of password cannot be less than 6.</source>
        <translation>密码长度不能少于 6 位。</translation>
    </message>
    <message>
        <source>The setting for the automatic login could not be saved.</source>
        <translation>无法保存自动登录设置。</translation>
    </message>
    <message>
        <source>Unlock</source>
        <translation>解锁</translation>
    </message>
    <message>
        <source>User Switch</source>
        <translation>切换用户</translation>
    </message>
    <message>
        <source>User does not exist.</source>
        <translation>用户不存在。</translation>
    </message>
    <message>
        <source>User name cannot be empty.</source>
        <translation>用户名不能为空。</translation>
    </message>
</context>
<context>
    <name>CUserManagement</name>
    <message>
        <source>Account Management</source>
        <translation>用户管理</translation>
    </message>
    <message>
        <source>Add, modify, delete users, and assign operate permissions for them.</source>
        <translation>添加、修改、删除用户，并为其分配操作权限。</translation>
    </message>
    <message>
        <source>Are you sure you want to delete selected user?</source>
        <translation>确定要删除所选用户吗？</translation>
    </message>
    <message>
        <source>Delete User</source>
        <translation>删除用户</translation>
    </message>
    <message>
        <source>You do not have the right to do this.</source>
        <translation>您没有执行此操作的权限。</translation>
    </message>
</context>
<context>
    <name>CUserMgrModel</name>
    <message>
        <source>No.</source>
        <translation>序号</translation>
    </message>
    <message>
        <source>Type</source>
        <translation>类型</translation>
    </message>
    <message>
        <source>User Name</source>
        <translation>用户名</translation>
    </message>
</context>
<context>
    <name>CUserPmsModel</name>
    <message>
        <source>All</source>
        <translation>全部</translation>
    </message>
</context>
<context>
    <name>CVCADetectionConfig</name>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
    <message>
        <source>VCA Exception Configuration</source>
        <translation>智能侦测事件配置</translation>
    </message>
</context>
<context>
    <name>CVCATimeCfgWidgetUi</name>
    <message>
        <source>Play Non-Related Video at:</source>
        <translation>非关注录像播放倍速：</translation>
    </message>
    <message>
        <source>Play Related Video at:</source>
        <translation>关注录像播放倍速：</translation>
    </message>
    <message>
        <source>Post-play Time:</source>
        <translation>延后时间：</translation>
    </message>
    <message>
        <source>Pre-play Time:</source>
        <translation>提前时间：</translation>
    </message>
    <message>
        <source>Skip the Non-Related Video</source>
        <translation>跳过非关注录像</translation>
    </message>
    <message>
        <source>s</source>
        <translation>秒</translation>
    </message>
</context>
<context>
    <name>CVILostEventConfig</name>
    <message>
        <source>Arm Schedule:</source>
        <translation>布防时间：</translation>
    </message>
    <message>
        <source>Camera Linkage:</source>
        <translation>联动摄像机：</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
    <message>
        <source>Video Loss Event Configuration</source>
        <translation>视频丢失事件配置</translation>
    </message>
</context>
<context>
    <name>CVedioDisplay</name>
    <message>
        <source>Clip File</source>
        <translation>剪辑文件</translation>
    </message>
    <message>
        <source>Local Clip Files</source>
        <translation>本地剪辑文件</translation>
    </message>
    <message>
        <source>No group or camera is selected</source>
        <translation>未选择分组或摄像机</translation>
    </message>
    <message>
        <source>Size(MB):</source>
        <translation>大小（MB）：</translation>
    </message>
    <message>
        <source>The size of file(s) should be less then 5M.</source>
        <translation>文件大小不能超过 5 MB。</translation>
    </message>
    <message>
        <source>Vedio</source>
        <translation>视频</translation>
    </message>
</context>
<context>
    <name>CVedioExplorer</name>
    <message>
        <source>Browse Clip Files</source>
        <translation>浏览剪辑文件</translation>
    </message>
</context>
<context>
    <name>CopytoDlg</name>
    <message>
        <source>Copy to:</source>
        <translation>复制到：</translation>
    </message>
    <message>
        <source>The Copied Settings:</source>
        <translation>要复制的设置：</translation>
    </message>
</context>
<context>
    <name>DeviceLinks</name>
    <message>
        <source>Camera</source>
        <translation>摄像机</translation>
    </message>
    <message>
        <source>IP Camera</source>
        <translation>IP 摄像机</translation>
    </message>
</context>
<context>
    <name>DevicePage</name>
    <message>
        <source>Add Device</source>
        <translation>添加设备</translation>
    </message>
    <message>
        <source>Connects the selected devices at once (F5)</source>
        <translation>立即连接所选设备（F5）</translation>
    </message>
    <message>
        <source>Del</source>
        <translation>Del</translation>
    </message>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Log In</source>
        <translation>登录</translation>
    </message>
    <message>
        <source>Modify</source>
        <translation>修改</translation>
    </message>
    <message>
        <source>Remote Configuration</source>
        <translation>远程配置</translation>
    </message>
    <message>
        <source>Return or double click</source>
        <translation>回车或双击</translation>
    </message>
    <message>
        <source>Search</source>
        <translation>搜索</translation>
    </message>
</context>
<context>
    <name>DeviceSDK</name>
    <message>
        <source>No microphone was found.</source>
        <translation>未找到麦克风。</translation>
    </message>
    <message>
        <source>The address server does not know this device.</source>
        <translation>地址服务器中没有此设备。</translation>
    </message>
    <message>
        <source>The device cannot be reached.</source>
        <translation>无法连接设备。</translation>
    </message>
    <message>
        <source>The device does not support this.</source>
        <translation>设备不支持此功能。</translation>
    </message>
    <message>
        <source>The device is not logged in.</source>
        <translation>设备未登录。</translation>
    </message>
    <message>
        <source>The device refused the request.</source>
        <translation>设备拒绝了请求。</translation>
    </message>
    <message>
        <source>The device&apos;s answer is too long.</source>
        <translation>设备的应答过长。</translation>
    </message>
    <message>
        <source>The stream is encrypted, and the key is missing or wrong.</source>
        <translation>码流已加密，密钥缺失或错误。</translation>
    </message>
    <message>
        <source>The user name or password is wrong.</source>
        <translation>用户名或密码错误。</translation>
    </message>
    <message>
        <source>There is no recording at this time.</source>
        <translation>该时间没有录像。</translation>
    </message>
</context>
<context>
    <name>EncoderRecords</name>
    <message>
        <source>Get DVR record parameters failed!</source>
        <translation>获取设备录像参数失败！</translation>
    </message>
    <message>
        <source>Get DVR snapshot parameters failed!</source>
        <translation>获取设备抓图参数失败！</translation>
    </message>
    <message>
        <source>Login failed!</source>
        <translation>登录失败！</translation>
    </message>
    <message>
        <source>Save DVR record parameters failed!</source>
        <translation>保存设备录像参数失败！</translation>
    </message>
    <message>
        <source>Save DVR snapshot parameters failed!</source>
        <translation>保存设备抓图参数失败！</translation>
    </message>
    <message>
        <source>The settings to be copied could not be read.</source>
        <translation>未能读取要复制的设置。</translation>
    </message>
    <message>
        <source>The camera cannot hold so many segments a day.</source>
        <translation>该摄像机每天无法保存这么多时间段。</translation>
    </message>
    <message>
        <source>The camera takes no snapshots by a schedule.</source>
        <translation>该摄像机不支持按计划抓图。</translation>
    </message>
    <message>
        <source>The camera lacks this resolution or interval.</source>
        <translation>该摄像机不支持此分辨率或间隔。</translation>
    </message>
</context>
<context>
    <name>FieldInput</name>
    <message>
        <source>A password can only contain English letters, digits and common symbols.</source>
        <translation>密码只能包含英文字母、数字和常用符号。</translation>
    </message>
</context>
<context>
    <name>FilterFrameUi</name>
    <message>
        <source>Clear Filter</source>
        <translation>清除过滤</translation>
    </message>
    <message>
        <source>Filter</source>
        <translation>过滤</translation>
    </message>
    <message>
        <source>Filter by Condition:</source>
        <translation>按条件过滤：</translation>
    </message>
    <message>
        <source>Filter by Keyword:</source>
        <translation>按关键字过滤：</translation>
    </message>
    <message>
        <source>More...</source>
        <translation>更多...</translation>
    </message>
    <message>
        <source>keyword...</source>
        <translation>关键字...</translation>
    </message>
</context>
<context>
    <name>GroupElementKind</name>
    <message>
        <source>Alarm input has already existed.</source>
        <translation>报警输入已存在。</translation>
    </message>
    <message>
        <source>Already has maximum alarm inputs.</source>
        <translation>报警输入总数已达上限。</translation>
    </message>
    <message>
        <source>Already has maximum cameras.</source>
        <translation>摄像机总数已达上限。</translation>
    </message>
    <message>
        <source>Camera already exists.</source>
        <translation>摄像机已存在。</translation>
    </message>
    <message>
        <source>Failed list:</source>
        <translation>失败列表：</translation>
    </message>
    <message>
        <source>Modify Alarm Input</source>
        <translation>修改报警输入</translation>
    </message>
    <message>
        <source>Modify Camera</source>
        <translation>修改摄像机</translation>
    </message>
    <message>
        <source>Modify Decode Output</source>
        <translation>修改解码输出</translation>
    </message>
    <message>
        <source>Operating failed!</source>
        <translation>操作失败！</translation>
    </message>
    <message>
        <source>This group has maximum alarm inputs.</source>
        <translation>该分组的报警输入数已达上限。</translation>
    </message>
    <message>
        <source>This group has maximum cameras.</source>
        <translation>该分组的摄像机数已达上限。</translation>
    </message>
    <message>
        <source>Update Alarm Input Name</source>
        <translation>更新报警输入名称</translation>
    </message>
    <message>
        <source>Update Camera Name</source>
        <translation>更新摄像机名称</translation>
    </message>
    <message>
        <source>Update alarm input name failed!</source>
        <translation>更新报警输入名称失败！</translation>
    </message>
    <message>
        <source>Update camera name failed!</source>
        <translation>更新摄像机名称失败！</translation>
    </message>
</context>
<context>
    <name>LoadLogFile</name>
    <message>
        <source>Choose a log file, or drop one here.</source>
        <translation>请选择日志文件，或将其拖放到此处。</translation>
    </message>
    <message>
        <source>Local Log</source>
        <translation>客户端日志</translation>
    </message>
    <message>
        <source>Log File</source>
        <translation>日志文件</translation>
    </message>
    <message>
        <source>Log File is not match!</source>
        <translation>日志文件格式不匹配！</translation>
    </message>
    <message>
        <source>Open Log File</source>
        <translation>打开日志文件</translation>
    </message>
    <message>
        <source>Open file failed!</source>
        <translation>打开文件失败！</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>Remote Log</source>
        <translation>服务器日志</translation>
    </message>
    <message>
        <source>The file is damaged or cut off. Only the logs before that place are shown.</source>
        <translation>文件已损坏或不完整，仅显示损坏处之前的日志。</translation>
    </message>
    <message>
        <source>The file is too large for a log backup.</source>
        <translation>文件过大，不是日志备份文件。</translation>
    </message>
</context>
<context>
    <name>Migrale</name>
    <message>
        <source>The disk is full.</source>
        <translation>磁盘已满。</translation>
    </message>
    <message>
        <source>Another program is using the database.</source>
        <translation>其他程序正在使用该数据库。</translation>
    </message>
</context>
<context>
    <name>Modexa::CDBBaseOperation</name>
    <message>
        <source>The operation on the databases failed.</source>
        <translation>数据库操作失败。</translation>
    </message>
    <message>
        <source>The imported databases cannot take their place in %1.</source>
        <translation>无法启用 %1 中导入的数据库。</translation>
    </message>
</context>
<context>
    <name>Modexa::CDBCheckImplHelper</name>
    <message>
        <source>An undamaged copy from %1 is kept as %2</source>
        <translation>%1 的完好副本保存在 %2</translation>
    </message>
    <message>
        <source>The database &quot;%1&quot; cannot be brought into the form of this release.</source>
        <translation>无法将数据库“%1”转换为当前版本的格式。</translation>
    </message>
    <message>
        <source>The database &quot;%1&quot; cannot be opened. Another program may be using it, or you may not have the right to read it.</source>
        <translation>无法打开数据库“%1”。可能有其他程序正在使用它，或者您没有读取权限。</translation>
    </message>
    <message>
        <source>The database &quot;%1&quot; cannot be replaced by the imported one.</source>
        <translation>无法用导入的数据库替换数据库“%1”。</translation>
    </message>
    <message>
        <source>The database &quot;%1&quot; comes from a newer release, which this one cannot read.</source>
        <translation>数据库“%1”来自更新的版本，当前版本无法读取。</translation>
    </message>
    <message>
        <source>The database &quot;%1&quot; is damaged, so the logs and the lists of clips and snapshots begin anew. The clips and snapshots themselves are untouched. The damaged file is kept as %2</source>
        <translation>数据库“%1”已损坏，日志以及剪辑和抓图列表将重新开始记录。剪辑和抓图文件本身未受影响。损坏的文件已保留为 %2</translation>
    </message>
    <message>
        <source>The database &quot;%1&quot; is damaged. Put an undamaged copy in the place of %2, or take that file away to begin with an empty one.</source>
        <translation>数据库“%1”已损坏。请用完好的副本替换 %2，或移走该文件以使用空数据库。</translation>
    </message>
    <message>
        <source>The database &quot;%1&quot; is missing and cannot be made.</source>
        <translation>数据库“%1”缺失，并且无法创建。</translation>
    </message>
    <message>
        <source>&quot;%1&quot; is damaged.</source>
        <translation>“%1”已损坏。</translation>
    </message>
    <message>
        <source>What was imported is not taken over: %1 The files are kept in %2</source>
        <translation>导入的内容未被采用：%1 文件保留在 %2</translation>
    </message>
    <message>
        <source>Nothing was changed. The next start tries it again.</source>
        <translation>未做任何更改，下次启动时会重试。</translation>
    </message>
    <message>
        <source>Changes made until then will be lost.</source>
        <translation>在此之前所做的更改将会丢失。</translation>
    </message>
</context>
<context>
    <name>Modexa::CDBImportImplHelper</name>
    <message>
        <source>&quot;%1&quot; is damaged. Nothing was imported.</source>
        <translation>“%1”已损坏，未导入任何内容。</translation>
    </message>
    <message>
        <source>&quot;%1&quot; is not this program&apos;s database &quot;%2&quot;.</source>
        <translation>“%1”不是本程序的“%2”数据库。</translation>
    </message>
    <message>
        <source>The database &quot;%1&quot; cannot be copied.</source>
        <translation>无法复制数据库“%1”。</translation>
    </message>
</context>
<context>
    <name>Modexa::CMailDelivery</name>
    <message>
        <source>Not all receivers have got the e-mail.</source>
        <translation>部分收件人未收到邮件。</translation>
    </message>
</context>
<context>
    <name>Modexa::CProfileImportImplHelper</name>
    <message>
        <source>&quot;%1&quot; is not a settings file of this program.</source>
        <translation>“%1”不是本程序的配置文件。</translation>
    </message>
    <message>
        <source>The settings file &quot;%1&quot; cannot be copied.</source>
        <translation>无法复制配置文件“%1”。</translation>
    </message>
    <message>
        <source>The settings file &quot;%1&quot; is damaged.</source>
        <translation>配置文件“%1”已损坏。</translation>
    </message>
</context>
<context>
    <name>Modexa::CRemoteConfigDialog</name>
    <message>
        <source>Alarm inputs: %1</source>
        <translation>报警输入：%1</translation>
    </message>
    <message>
        <source>Cameras: %1</source>
        <translation>摄像机：%1</translation>
    </message>
    <message>
        <source>Decode outputs: %1</source>
        <translation>解码输出：%1</translation>
    </message>
    <message>
        <source>Logging in to the device...</source>
        <translation>正在登录设备...</translation>
    </message>
    <message>
        <source>None</source>
        <translation>无</translation>
    </message>
    <message>
        <source>Remote Configuration</source>
        <translation>远程配置</translation>
    </message>
    <message>
        <source>Restart Device</source>
        <translation>重启设备</translation>
    </message>
    <message>
        <source>Restarting the device...</source>
        <translation>正在重启设备...</translation>
    </message>
    <message>
        <source>Setting the clock...</source>
        <translation>正在校时...</translation>
    </message>
    <message>
        <source>Subsystems: %1</source>
        <translation>子系统：%1</translation>
    </message>
    <message>
        <source>The device cannot be configured.</source>
        <translation>无法配置该设备。</translation>
    </message>
    <message>
        <source>The device did not accept the change.</source>
        <translation>设备未接受此更改。</translation>
    </message>
    <message>
        <source>The device is restarting.</source>
        <translation>设备正在重启。</translation>
    </message>
    <message>
        <source>The device will not record or send alarms until it is back. Restart it now?</source>
        <translation>设备重启完成之前不会录像，也不会发送报警。是否立即重启？</translation>
    </message>
    <message>
        <source>The device&apos;s clock is set.</source>
        <translation>设备校时成功。</translation>
    </message>
</context>
<context>
    <name>Modexa::CVoiceTalk</name>
    <message>
        <source>Starting the voice talk...</source>
        <translation>正在开启语音对讲...</translation>
    </message>
</context>
<context>
    <name>Modexa::ErrorText</name>
    <message>
        <source>A part of the client is missing. Please install it again.</source>
        <translation>客户端缺少组件，请重新安装。</translation>
    </message>
    <message>
        <source>The device is already logged in.</source>
        <translation>设备已登录。</translation>
    </message>
    <message>
        <source>Another account has this name.</source>
        <translation>已有同名用户。</translation>
    </message>
    <message>
        <source>Another group has this name.</source>
        <translation>已有同名分组。</translation>
    </message>
    <message>
        <source>Another server or device has this address.</source>
        <translation>此地址已被其他服务器或设备使用。</translation>
    </message>
    <message>
        <source>The device is not logged in.</source>
        <translation>设备未登录。</translation>
    </message>
    <message>
        <source>The address could not be resolved.</source>
        <translation>无法解析该地址。</translation>
    </message>
    <message>
        <source>The change could not be saved. Another program may be using the database.</source>
        <translation>无法保存更改，数据库可能正被其他程序占用。</translation>
    </message>
    <message>
        <source>The device has no such channel.</source>
        <translation>设备没有该通道。</translation>
    </message>
    <message>
        <source>The e-mail could not be put together. Check its addresses and attachments.</source>
        <translation>无法生成邮件，请检查地址和附件。</translation>
    </message>
    <message>
        <source>The e-mail could not be sent. Check the e-mail settings in System Option.</source>
        <translation>邮件发送失败，请检查“系统配置”中的电子邮件设置。</translation>
    </message>
    <message>
        <source>The file cannot be read.</source>
        <translation>无法读取文件。</translation>
    </message>
    <message>
        <source>The file cannot be written.</source>
        <translation>无法写入文件。</translation>
    </message>
    <message>
        <source>The group can hold no more than 64 alarm inputs.</source>
        <translation>该分组的报警输入数已达上限（64 个）。</translation>
    </message>
    <message>
        <source>The group can hold no more than 64 cameras.</source>
        <translation>该分组的摄像机数已达上限（64 个）。</translation>
    </message>
    <message>
        <source>The group can hold no more than 64 decode outputs.</source>
        <translation>该分组的解码输出数已达上限（64 个）。</translation>
    </message>
    <message>
        <source>The group holds this alarm input already.</source>
        <translation>该分组中已有此报警输入。</translation>
    </message>
    <message>
        <source>The group holds this camera already.</source>
        <translation>该分组中已有此摄像机。</translation>
    </message>
    <message>
        <source>The group holds this decode output already.</source>
        <translation>该分组中已有此解码输出。</translation>
    </message>
    <message>
        <source>The system can hold no more than 1024 alarm inputs.</source>
        <translation>系统的报警输入数已达上限（1024 个）。</translation>
    </message>
    <message>
        <source>The system can hold no more than 1024 cameras.</source>
        <translation>系统的摄像机数已达上限（1024 个）。</translation>
    </message>
    <message>
        <source>The system can hold no more than 1024 decode outputs.</source>
        <translation>系统的解码输出数已达上限（1024 个）。</translation>
    </message>
    <message>
        <source>The user name or password is wrong.</source>
        <translation>用户名或密码错误。</translation>
    </message>
    <message>
        <source>No more than 16 servers can be added.</source>
        <translation>服务器数量已达上限（16 个）。</translation>
    </message>
    <message>
        <source>No more than 256 groups can be added.</source>
        <translation>分组数量已达上限（256 个）。</translation>
    </message>
    <message>
        <source>No more than 51 users can be added.</source>
        <translation>用户数量已达上限（51 个）。</translation>
    </message>
    <message>
        <source>There is no picture yet.</source>
        <translation>尚无图像。</translation>
    </message>
    <message>
        <source>There is no such account, or nobody is signed in.</source>
        <translation>该用户不存在，或当前没有用户登录。</translation>
    </message>
    <message>
        <source>This user cannot have this user type.</source>
        <translation>该用户不能设为此用户类型。</translation>
    </message>
    <message>
        <source>This alarm input is no longer in the group.</source>
        <translation>该分组中已没有此报警输入。</translation>
    </message>
    <message>
        <source>This camera is no longer in the group.</source>
        <translation>该分组中已没有此摄像机。</translation>
    </message>
    <message>
        <source>This decode output is no longer in the group.</source>
        <translation>该分组中已没有此解码输出。</translation>
    </message>
    <message>
        <source>This value cannot be used here.</source>
        <translation>此处不能使用该值。</translation>
    </message>
    <message>
        <source>This group does not exist.</source>
        <translation>该分组不存在。</translation>
    </message>
    <message>
        <source>This item was deleted, or its device is missing.</source>
        <translation>该项已被删除，或其设备不存在。</translation>
    </message>
    <message>
        <source>This user type does not exist.</source>
        <translation>该用户类型不存在。</translation>
    </message>
    <message>
        <source>This server was not found.</source>
        <translation>未找到该服务器。</translation>
    </message>
    <message>
        <source>This storage server was not found.</source>
        <translation>未找到该存储服务器。</translation>
    </message>
    <message>
        <source>This stream-media server was not found.</source>
        <translation>未找到该流媒体服务器。</translation>
    </message>
    <message>
        <source>The device is still being logged in to. Try again in a moment.</source>
        <translation>正在登录该设备，请稍后重试。</translation>
    </message>
    <message>
        <source>The disk is full.</source>
        <translation>磁盘已满。</translation>
    </message>
    <message>
        <source>The storage server that records this camera does not answer.</source>
        <translation>录制该摄像机的存储服务器无响应。</translation>
    </message>
    <message>
        <source>Unknown error (%1, %2).</source>
        <translation>未知错误（%1，%2）。</translation>
    </message>
    <message>
        <source>The client no longer has this entry&apos;s device. If the device was added again, import it again.</source>
        <translation>客户端中已没有该项对应的设备。如果该设备已重新添加，请重新导入。</translation>
    </message>
    <message>
        <source>Failed to connect to the device.</source>
        <translation>连接设备失败。</translation>
    </message>
    <message>
        <source>The disk does not keep what is written. It may be worn, or was removed.</source>
        <translation>磁盘未能保存写入的内容。磁盘可能已损坏，或已被拔出。</translation>
    </message>
</context>
<context>
    <name>QAbstractFileIconProvider</name>
    <message>
        <source>Drive</source>
        <translation>驱动器</translation>
    </message>
    <message>
        <source>Folder</source>
        <translation>文件夹</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>&quot;%1&quot; is damaged, or this release cannot read it. Nothing was imported.</source>
        <translation>“%1”已损坏或当前版本无法读取，未导入任何内容。</translation>
    </message>
    <message>
        <source>Add Emap</source>
        <translation>添加电子地图</translation>
    </message>
    <message>
        <source>Add Group</source>
        <translation>添加分组</translation>
    </message>
    <message>
        <source>Add HotZone</source>
        <translation>添加热区</translation>
    </message>
    <message>
        <source>Add Hotspot</source>
        <translation>添加热点</translation>
    </message>
    <message>
        <source>Add Local Net Disk</source>
        <translation>本地添加网络硬盘</translation>
    </message>
    <message>
        <source>Add MSM</source>
        <translation>添加流媒体服务器</translation>
    </message>
    <message>
        <source>Add NVR</source>
        <translation>添加存储服务器</translation>
    </message>
    <message>
        <source>Add Net Disk Remotely</source>
        <translation>远程添加网络硬盘</translation>
    </message>
    <message>
        <source>Add TV Wall</source>
        <translation>添加电视墙</translation>
    </message>
    <message>
        <source>Add User</source>
        <translation>添加用户</translation>
    </message>
    <message>
        <source>Add decoder</source>
        <translation>添加解码器</translation>
    </message>
    <message>
        <source>Add device</source>
        <translation>添加设备</translation>
    </message>
    <message>
        <source>Alarm</source>
        <translation>报警</translation>
    </message>
    <message>
        <source>Alarm Input</source>
        <translation>报警输入</translation>
    </message>
    <message>
        <source>Alarm Input HotSpot</source>
        <translation>报警输入热点</translation>
    </message>
    <message>
        <source>Alarm Log</source>
        <translation>报警日志</translation>
    </message>
    <message>
        <source>Alarm Off Guard</source>
        <translation>报警撤防</translation>
    </message>
    <message>
        <source>Alarm On Guard</source>
        <translation>报警布防</translation>
    </message>
    <message>
        <source>Alarm Output</source>
        <translation>报警输出</translation>
    </message>
    <message>
        <source>Alarm for record error Alarm</source>
        <translation>录像异常报警</translation>
    </message>
    <message>
        <source>AlarmLog</source>
        <translation>报警日志</translation>
    </message>
    <message>
        <source>Arm Software Remotely</source>
        <translation>远程布防</translation>
    </message>
    <message>
        <source>Audio Exception Alarm</source>
        <translation>音频异常报警</translation>
    </message>
    <message>
        <source>Audio Input Exception</source>
        <translation>音频输入异常</translation>
    </message>
    <message>
        <source>Audio Mutation Alarm</source>
        <translation>声强突变报警</translation>
    </message>
    <message>
        <source>Automatic Synchronize Time</source>
        <translation>自动校时</translation>
    </message>
    <message>
        <source>Basemap cut</source>
        <translation>切换底图</translation>
    </message>
    <message>
        <source>Basemap download</source>
        <translation>下载底图</translation>
    </message>
    <message>
        <source>Basemap setup</source>
        <translation>设置底图</translation>
    </message>
    <message>
        <source>Bigscreen display area setup</source>
        <translation>设置大屏显示区域</translation>
    </message>
    <message>
        <source>Broadcast</source>
        <translation>广播</translation>
    </message>
    <message>
        <source>Call Layout</source>
        <translation>调用布局</translation>
    </message>
    <message>
        <source>Camera</source>
        <translation>摄像机</translation>
    </message>
    <message>
        <source>Camera HotSpot</source>
        <translation>摄像机热点</translation>
    </message>
    <message>
        <source>Capture Error</source>
        <translation>抓图出错</translation>
    </message>
    <message>
        <source>CascadingServer</source>
        <translation>级联服务器</translation>
    </message>
    <message>
        <source>Close Float Window</source>
        <translation>关闭浮动窗口</translation>
    </message>
    <message>
        <source>Combine Screen</source>
        <translation>拼接屏幕</translation>
    </message>
    <message>
        <source>Config Cycle Decode</source>
        <translation>配置轮巡解码</translation>
    </message>
    <message>
        <source>Config Dynamic Decoding</source>
        <translation>配置动态解码</translation>
    </message>
    <message>
        <source>Config TV Wall</source>
        <translation>配置电视墙</translation>
    </message>
    <message>
        <source>Configure Local Net Disk</source>
        <translation>本地配置网络硬盘</translation>
    </message>
    <message>
        <source>Configure Net Disk Remotely</source>
        <translation>远程配置网络硬盘</translation>
    </message>
    <message>
        <source>Control decode channel scale</source>
        <translation>控制解码通道缩放</translation>
    </message>
    <message>
        <source>Control passive decode</source>
        <translation>控制被动解码</translation>
    </message>
    <message>
        <source>Control remote replay</source>
        <translation>控制远程回放</translation>
    </message>
    <message>
        <source>DCD Lost</source>
        <translation>DCD 丢失</translation>
    </message>
    <message>
        <source>Database Backup</source>
        <translation>数据库备份</translation>
    </message>
    <message>
        <source>Database Revert</source>
        <translation>数据库恢复</translation>
    </message>
    <message>
        <source>Decode Output</source>
        <translation>解码输出</translation>
    </message>
    <message>
        <source>Decode Subsystem Device Abnormal</source>
        <translation>解码子系统设备异常</translation>
    </message>
    <message>
        <source>Decode channel delay level setup</source>
        <translation>设置解码通道延时级别</translation>
    </message>
    <message>
        <source>DecodeDevice</source>
        <translation>解码设备</translation>
    </message>
    <message>
        <source>Default View</source>
        <translation>默认视图</translation>
    </message>
    <message>
        <source>Defocus Alarm</source>
        <translation>虚焦报警</translation>
    </message>
    <message>
        <source>Defocus Detection Starts</source>
        <translation>虚焦侦测开始</translation>
    </message>
    <message>
        <source>Defocus Detection Stops</source>
        <translation>虚焦侦测结束</translation>
    </message>
    <message>
        <source>Delete Expired Picture Files</source>
        <translation>删除过期图片文件</translation>
    </message>
    <message>
        <source>Delete Local Net Disk</source>
        <translation>本地删除网络硬盘</translation>
    </message>
    <message>
        <source>Delete Net Disk Remotely</source>
        <translation>远程删除网络硬盘</translation>
    </message>
    <message>
        <source>DeocdeSubsystem</source>
        <translation>解码子系统</translation>
    </message>
    <message>
        <source>Detect Face Starts</source>
        <translation>人脸侦测开始</translation>
    </message>
    <message>
        <source>Detect Face Stops</source>
        <translation>人脸侦测结束</translation>
    </message>
    <message>
        <source>Device Connect the front-end(IPC,etc.)</source>
        <translation>连接前端设备（网络摄像机等）</translation>
    </message>
    <message>
        <source>Device Disconnect the front-end(IPC,etc.)</source>
        <translation>断开前端设备（网络摄像机等）</translation>
    </message>
    <message>
        <source>Disarm Software Remotely</source>
        <translation>远程撤防</translation>
    </message>
    <message>
        <source>Disconnect Transparent Channel</source>
        <translation>断开透明通道</translation>
    </message>
    <message>
        <source>Display logo</source>
        <translation>显示徽标</translation>
    </message>
    <message>
        <source>EMap</source>
        <translation>电子地图</translation>
    </message>
    <message>
        <source>Electic enlarge operation</source>
        <translation>电子放大</translation>
    </message>
    <message>
        <source>Email Send Failed</source>
        <translation>邮件发送失败</translation>
    </message>
    <message>
        <source>Email Send Success</source>
        <translation>邮件发送成功</translation>
    </message>
    <message>
        <source>Emergency Alarm Starts</source>
        <translation>紧急报警开始</translation>
    </message>
    <message>
        <source>Emergency Alarm Stops</source>
        <translation>紧急报警结束</translation>
    </message>
    <message>
        <source>EncodeDevice</source>
        <translation>编码设备</translation>
    </message>
    <message>
        <source>EncodeSubsystem</source>
        <translation>编码子系统</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>错误</translation>
    </message>
    <message>
        <source>Establish Transparent Channel</source>
        <translation>建立透明通道</translation>
    </message>
    <message>
        <source>Event Param config</source>
        <translation>事件参数配置</translation>
    </message>
    <message>
        <source>Exception</source>
        <translation>异常</translation>
    </message>
    <message>
        <source>Export Recording Files Remotely</source>
        <translation>远程导出录像文件</translation>
    </message>
    <message>
        <source>Export Stream</source>
        <translation>移出通道</translation>
    </message>
    <message>
        <source>Face Detection Alarm</source>
        <translation>人脸侦测报警</translation>
    </message>
    <message>
        <source>Failed to copy benchmark database, benchmark database is not existed.</source>
        <translation>复制基准数据库失败，基准数据库不存在。</translation>
    </message>
    <message>
        <source>Failed to export database, &quot;%1&quot; cannot be written.</source>
        <translation>导出数据库失败，无法写入“%1”。</translation>
    </message>
    <message>
        <source>Failed to export database, &quot;%1&quot; is damaged or cannot be copied.</source>
        <translation>导出数据库失败，“%1”已损坏或无法复制。</translation>
    </message>
    <message>
        <source>Failed to get patrol information.</source>
        <translation>获取巡航信息失败。</translation>
    </message>
    <message>
        <source>Failed to import database, error code:</source>
        <translation>导入数据库失败，错误码：</translation>
    </message>
    <message>
        <source>Failed to import database, no valid databasees.</source>
        <translation>导入数据库失败，没有有效的数据库。</translation>
    </message>
    <message>
        <source>Failed to replace database, unable to copy database.</source>
        <translation>替换数据库失败，无法复制数据库。</translation>
    </message>
    <message>
        <source>Fan</source>
        <translation>风扇</translation>
    </message>
    <message>
        <source>Fan Abnormal</source>
        <translation>风扇异常</translation>
    </message>
    <message>
        <source>Fan Resume</source>
        <translation>风扇恢复</translation>
    </message>
    <message>
        <source>File Abnormal</source>
        <translation>文件异常</translation>
    </message>
    <message>
        <source>Float Window</source>
        <translation>浮动窗口</translation>
    </message>
    <message>
        <source>Get Parameters Remotely</source>
        <translation>远程获取参数</translation>
    </message>
    <message>
        <source>Get Status Remotely</source>
        <translation>远程获取状态</translation>
    </message>
    <message>
        <source>Get all subsystem</source>
        <translation>获取所有子系统</translation>
    </message>
    <message>
        <source>Get cycle configuration</source>
        <translation>获取轮巡配置</translation>
    </message>
    <message>
        <source>Get decode channel information</source>
        <translation>获取解码通道信息</translation>
    </message>
    <message>
        <source>Get decode channel status</source>
        <translation>获取解码通道状态</translation>
    </message>
    <message>
        <source>Get decode channel switch</source>
        <translation>获取解码通道开关</translation>
    </message>
    <message>
        <source>Get display configuration</source>
        <translation>获取显示配置</translation>
    </message>
    <message>
        <source>Get plan array</source>
        <translation>获取计划组</translation>
    </message>
    <message>
        <source>Get plan table</source>
        <translation>获取计划表</translation>
    </message>
    <message>
        <source>Get remote replay</source>
        <translation>获取远程回放</translation>
    </message>
    <message>
        <source>Group</source>
        <translation>分组</translation>
    </message>
    <message>
        <source>HDD Fault</source>
        <translation>硬盘故障</translation>
    </message>
    <message>
        <source>HDD Full</source>
        <translation>硬盘满</translation>
    </message>
    <message>
        <source>HDD Full Alarm</source>
        <translation>硬盘满报警</translation>
    </message>
    <message>
        <source>HDD Information</source>
        <translation>硬盘信息</translation>
    </message>
    <message>
        <source>HDD R/W error Alarm</source>
        <translation>硬盘读写错误报警</translation>
    </message>
    <message>
        <source>HDD unFormatted Alarm</source>
        <translation>硬盘未格式化报警</translation>
    </message>
    <message>
        <source>Help AUX Alarm</source>
        <translation>呼救报警</translation>
    </message>
    <message>
        <source>Hide logo</source>
        <translation>隐藏徽标</translation>
    </message>
    <message>
        <source>HotZone</source>
        <translation>热区</translation>
    </message>
    <message>
        <source>IP Address Conflict</source>
        <translation>IP 地址冲突</translation>
    </message>
    <message>
        <source>IPC Address Conflict</source>
        <translation>网络摄像机地址冲突</translation>
    </message>
    <message>
        <source>IPC Link Disconnect</source>
        <translation>网络摄像机连接断开</translation>
    </message>
    <message>
        <source>ITS Alarm Starts</source>
        <translation>交通报警开始</translation>
    </message>
    <message>
        <source>ITS Alarm Stops</source>
        <translation>交通报警结束</translation>
    </message>
    <message>
        <source>Illegal Access</source>
        <translation>非法访问</translation>
    </message>
    <message>
        <source>Illegal Access Alarm</source>
        <translation>非法访问报警</translation>
    </message>
    <message>
        <source>Illegal Shutdown</source>
        <translation>非法关机</translation>
    </message>
    <message>
        <source>Import Stream</source>
        <translation>导入通道</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>信息</translation>
    </message>
    <message>
        <source>Initialize Layout</source>
        <translation>初始化布局</translation>
    </message>
    <message>
        <source>Input/recording resolution mismatch</source>
        <translation>输入与录像分辨率不匹配</translation>
    </message>
    <message>
        <source>Insert board to Matrix Alarm</source>
        <translation>级联服务器子板插入报警</translation>
    </message>
    <message>
        <source>Intelligent LIB Restart</source>
        <translation>重启智能库</translation>
    </message>
    <message>
        <source>Intrusion Detection Starts</source>
        <translation>区域入侵侦测开始</translation>
    </message>
    <message>
        <source>Intrusion Detection Stops</source>
        <translation>区域入侵侦测结束</translation>
    </message>
    <message>
        <source>Layout</source>
        <translation>布局</translation>
    </message>
    <message>
        <source>Local Add IPC</source>
        <translation>本地添加网络摄像机</translation>
    </message>
    <message>
        <source>Local Backup End Time</source>
        <translation>本地备份结束时间</translation>
    </message>
    <message>
        <source>Local Backup File</source>
        <translation>本地备份文件</translation>
    </message>
    <message>
        <source>Local Backup Start Time</source>
        <translation>本地备份开始时间</translation>
    </message>
    <message>
        <source>Local Config Hot-Spare Disk</source>
        <translation>本地配置热备盘</translation>
    </message>
    <message>
        <source>Local Configuration Time</source>
        <translation>本地设置时间</translation>
    </message>
    <message>
        <source>Local Configure IPC</source>
        <translation>本地配置网络摄像机</translation>
    </message>
    <message>
        <source>Local Create Array</source>
        <translation>本地创建阵列</translation>
    </message>
    <message>
        <source>Local Create Virtual Disk</source>
        <translation>本地创建虚拟磁盘</translation>
    </message>
    <message>
        <source>Local Delete Array</source>
        <translation>本地删除阵列</translation>
    </message>
    <message>
        <source>Local Delete IPC</source>
        <translation>本地删除网络摄像机</translation>
    </message>
    <message>
        <source>Local Delete Virtual Disk</source>
        <translation>本地删除虚拟磁盘</translation>
    </message>
    <message>
        <source>Local Expand Virtual Disk</source>
        <translation>本地扩展虚拟磁盘</translation>
    </message>
    <message>
        <source>Local Export Config File</source>
        <translation>本地导出配置文件</translation>
    </message>
    <message>
        <source>Local Export Recording Files</source>
        <translation>本地导出录像文件</translation>
    </message>
    <message>
        <source>Local Formating HDD</source>
        <translation>本地格式化硬盘</translation>
    </message>
    <message>
        <source>Local Import Config File</source>
        <translation>本地导入配置文件</translation>
    </message>
    <message>
        <source>Local Lock Recording Files</source>
        <translation>本地锁定录像文件</translation>
    </message>
    <message>
        <source>Local Login</source>
        <translation>本地登录</translation>
    </message>
    <message>
        <source>Local Logout</source>
        <translation>本地注销</translation>
    </message>
    <message>
        <source>Local Migrate Array</source>
        <translation>本地迁移阵列</translation>
    </message>
    <message>
        <source>Local Operation: Export Picture File</source>
        <translation>本地导出图片文件</translation>
    </message>
    <message>
        <source>Local Operation: Operate Label</source>
        <translation>本地操作标签</translation>
    </message>
    <message>
        <source>Local Operation: Restore Password</source>
        <translation>本地恢复密码</translation>
    </message>
    <message>
        <source>Local Operation: Start Capture</source>
        <translation>本地开始抓图</translation>
    </message>
    <message>
        <source>Local Operation: Stop Capture</source>
        <translation>本地停止抓图</translation>
    </message>
    <message>
        <source>Local PTZ Control</source>
        <translation>本地云台控制</translation>
    </message>
    <message>
        <source>Local Param Config</source>
        <translation>本地参数配置</translation>
    </message>
    <message>
        <source>Local Playback by File</source>
        <translation>本地按文件回放</translation>
    </message>
    <message>
        <source>Local Playback by Time</source>
        <translation>本地按时间回放</translation>
    </message>
    <message>
        <source>Local Preview</source>
        <translation>本地预览</translation>
    </message>
    <message>
        <source>Local Quick Config</source>
        <translation>本地一键配置</translation>
    </message>
    <message>
        <source>Local RAID Adapter Upgrade</source>
        <translation>本地升级阵列卡</translation>
    </message>
    <message>
        <source>Local Reboot Device</source>
        <translation>本地重启设备</translation>
    </message>
    <message>
        <source>Local Rebuild Array</source>
        <translation>本地重建阵列</translation>
    </message>
    <message>
        <source>Local Repair Virtual Disk</source>
        <translation>本地修复虚拟磁盘</translation>
    </message>
    <message>
        <source>Local Set Auto-Rebuild</source>
        <translation>本地设置自动重建</translation>
    </message>
    <message>
        <source>Local Settings</source>
        <translation>本地配置参数</translation>
    </message>
    <message>
        <source>Local Start Backup</source>
        <translation>本地开始备份</translation>
    </message>
    <message>
        <source>Local Start Recording</source>
        <translation>本地开始录像</translation>
    </message>
    <message>
        <source>Local Stop Backup</source>
        <translation>本地停止备份</translation>
    </message>
    <message>
        <source>Local Stop Recording</source>
        <translation>本地停止录像</translation>
    </message>
    <message>
        <source>Local Unlock Recording Files</source>
        <translation>本地解锁录像文件</translation>
    </message>
    <message>
        <source>Local Upgrade</source>
        <translation>本地升级</translation>
    </message>
    <message>
        <source>Lock</source>
        <translation>锁定</translation>
    </message>
    <message>
        <source>Log Backup</source>
        <translation>日志备份</translation>
    </message>
    <message>
        <source>Log Search</source>
        <translation>日志搜索</translation>
    </message>
    <message>
        <source>Login Code Spitter</source>
        <translation>登录码分器</translation>
    </message>
    <message>
        <source>Logout Code Spitter</source>
        <translation>注销码分器</translation>
    </message>
    <message>
        <source>Manually Clear and Trigger Alarm Locally</source>
        <translation>本地手动清除和触发报警</translation>
    </message>
    <message>
        <source>Matrix Illegal Access Alarm</source>
        <translation>级联服务器非法访问报警</translation>
    </message>
    <message>
        <source>Matrix Optical Exception</source>
        <translation>级联服务器光口异常</translation>
    </message>
    <message>
        <source>Matrix fan exception Alarm</source>
        <translation>级联服务器风扇异常报警</translation>
    </message>
    <message>
        <source>Matrix font panel exception Alarm</source>
        <translation>级联服务器前面板异常报警</translation>
    </message>
    <message>
        <source>Matrix subsystem exception Alarm</source>
        <translation>级联服务器子系统异常报警</translation>
    </message>
    <message>
        <source>Matrix temperature reach lowest Alarm</source>
        <translation>级联服务器温度过低报警</translation>
    </message>
    <message>
        <source>Matrix temperature reach topmost Alarm</source>
        <translation>级联服务器温度过高报警</translation>
    </message>
    <message>
        <source>Memory Abnormal</source>
        <translation>内存异常</translation>
    </message>
    <message>
        <source>Modify Emap</source>
        <translation>修改电子地图</translation>
    </message>
    <message>
        <source>Modify Group</source>
        <translation>修改分组</translation>
    </message>
    <message>
        <source>Modify HotZone</source>
        <translation>修改热区</translation>
    </message>
    <message>
        <source>Modify Hotspot</source>
        <translation>修改热点</translation>
    </message>
    <message>
        <source>Modify Layout</source>
        <translation>修改布局</translation>
    </message>
    <message>
        <source>Modify MSM</source>
        <translation>修改流媒体服务器</translation>
    </message>
    <message>
        <source>Modify NVR</source>
        <translation>修改存储服务器</translation>
    </message>
    <message>
        <source>Modify Stream</source>
        <translation>修改通道</translation>
    </message>
    <message>
        <source>Modify TV Wall</source>
        <translation>修改电视墙</translation>
    </message>
    <message>
        <source>Modify User</source>
        <translation>修改用户</translation>
    </message>
    <message>
        <source>Modify decoder</source>
        <translation>修改解码器</translation>
    </message>
    <message>
        <source>Modify device</source>
        <translation>修改设备</translation>
    </message>
    <message>
        <source>Motion Detection Alarm</source>
        <translation>移动侦测报警</translation>
    </message>
    <message>
        <source>Motion Detection Starts</source>
        <translation>移动侦测开始</translation>
    </message>
    <message>
        <source>Motion Detection Stops</source>
        <translation>移动侦测结束</translation>
    </message>
    <message>
        <source>Net Abnormal</source>
        <translation>网络异常</translation>
    </message>
    <message>
        <source>Network Broken</source>
        <translation>网络断开</translation>
    </message>
    <message>
        <source>Network HDD Information</source>
        <translation>网络硬盘信息</translation>
    </message>
    <message>
        <source>No backup record file privilege.</source>
        <translation>没有备份录像文件的权限。</translation>
    </message>
    <message>
        <source>No backup snapshot file privilege.</source>
        <translation>没有备份抓图文件的权限。</translation>
    </message>
    <message>
        <source>OSD setup</source>
        <translation>设置 OSD</translation>
    </message>
    <message>
        <source>Onekey focus failed.</source>
        <translation>一键聚焦失败。</translation>
    </message>
    <message>
        <source>Only support the log query within one month period.</source>
        <translation>查询的时间跨度不能超过一个月。</translation>
    </message>
    <message>
        <source>Only support the snapshot query within one month period.</source>
        <translation>查询的时间跨度不能超过一个月。</translation>
    </message>
    <message>
        <source>Open DecodingSound</source>
        <translation>打开解码声音</translation>
    </message>
    <message>
        <source>Open Float Window</source>
        <translation>打开浮动窗口</translation>
    </message>
    <message>
        <source>Operate Log</source>
        <translation>操作日志</translation>
    </message>
    <message>
        <source>Operation</source>
        <translation>操作</translation>
    </message>
    <message>
        <source>OperationLog</source>
        <translation>操作日志</translation>
    </message>
    <message>
        <source>Optical</source>
        <translation>光口</translation>
    </message>
    <message>
        <source>Output resolution setup</source>
        <translation>设置输出分辨率</translation>
    </message>
    <message>
        <source>PIR AUX Alarm</source>
        <translation>PIR 报警</translation>
    </message>
    <message>
        <source>POE Power Alarm</source>
        <translation>PoE 供电异常报警</translation>
    </message>
    <message>
        <source>PTZ Control Remotely</source>
        <translation>远程云台控制</translation>
    </message>
    <message>
        <source>PTZ control</source>
        <translation>云台控制</translation>
    </message>
    <message>
        <source>Pannel Abnormal</source>
        <translation>面板异常</translation>
    </message>
    <message>
        <source>Pannel Resume</source>
        <translation>面板恢复</translation>
    </message>
    <message>
        <source>Pause Custom View Cycling</source>
        <translation>暂停自定义视图轮巡</translation>
    </message>
    <message>
        <source>Pause Cycle Decode</source>
        <translation>暂停轮巡解码</translation>
    </message>
    <message>
        <source>Pause Default View Cycling</source>
        <translation>暂停默认视图轮巡</translation>
    </message>
    <message>
        <source>Pause Group Cycling</source>
        <translation>暂停分组轮巡</translation>
    </message>
    <message>
        <source>Picture preview</source>
        <translation>图片预览</translation>
    </message>
    <message>
        <source>Pir Alarm Starts</source>
        <translation>PIR 报警开始</translation>
    </message>
    <message>
        <source>Pir Alarm Stops</source>
        <translation>PIR 报警结束</translation>
    </message>
    <message>
        <source>Playback Snapshot</source>
        <translation>回放抓图</translation>
    </message>
    <message>
        <source>Playback by File Remotely</source>
        <translation>远程按文件回放</translation>
    </message>
    <message>
        <source>Playback by Time Remotely</source>
        <translation>远程按时间回放</translation>
    </message>
    <message>
        <source>Please choose a clip.</source>
        <translation>请选择剪辑。</translation>
    </message>
    <message>
        <source>Please choose a picture.</source>
        <translation>请选择图片。</translation>
    </message>
    <message>
        <source>Please select a group.</source>
        <translation>请选择分组。</translation>
    </message>
    <message>
        <source>Please select a single group.</source>
        <translation>请只选择一个分组。</translation>
    </message>
    <message>
        <source>Preview Snapshot</source>
        <translation>预览抓图</translation>
    </message>
    <message>
        <source>Preview Snapshot File</source>
        <translation>查看抓图文件</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>RS485 Device Abnormal</source>
        <translation>RS485 设备异常</translation>
    </message>
    <message>
        <source>RS485 Device Revert</source>
        <translation>RS485 设备恢复</translation>
    </message>
    <message>
        <source>Raid Information</source>
        <translation>阵列信息</translation>
    </message>
    <message>
        <source>Raid exception Alarm</source>
        <translation>磁盘阵列异常报警</translation>
    </message>
    <message>
        <source>Reconnect passive decode</source>
        <translation>重连被动解码</translation>
    </message>
    <message>
        <source>Record Fault</source>
        <translation>录像出错</translation>
    </message>
    <message>
        <source>Record File Backup</source>
        <translation>录像文件备份</translation>
    </message>
    <message>
        <source>Record Param config</source>
        <translation>录像参数配置</translation>
    </message>
    <message>
        <source>Recording Timeout</source>
        <translation>录像超时</translation>
    </message>
    <message>
        <source>Recovery Custom View Cycling</source>
        <translation>恢复自定义视图轮巡</translation>
    </message>
    <message>
        <source>Recovery Default View Cycling</source>
        <translation>恢复默认视图轮巡</translation>
    </message>
    <message>
        <source>Recovery Group Cycling</source>
        <translation>恢复分组轮巡</translation>
    </message>
    <message>
        <source>Remote Add IPC</source>
        <translation>远程添加网络摄像机</translation>
    </message>
    <message>
        <source>Remote Config Hot-Spare Disk</source>
        <translation>远程配置热备盘</translation>
    </message>
    <message>
        <source>Remote Configure IPC</source>
        <translation>远程配置网络摄像机</translation>
    </message>
    <message>
        <source>Remote Create Array</source>
        <translation>远程创建阵列</translation>
    </message>
    <message>
        <source>Remote Create Virtual Disk</source>
        <translation>远程创建虚拟磁盘</translation>
    </message>
    <message>
        <source>Remote Delete Array</source>
        <translation>远程删除阵列</translation>
    </message>
    <message>
        <source>Remote Delete IPC</source>
        <translation>远程删除网络摄像机</translation>
    </message>
    <message>
        <source>Remote Delete Virtual Disk</source>
        <translation>远程删除虚拟磁盘</translation>
    </message>
    <message>
        <source>Remote Expand Virtual Disk</source>
        <translation>远程扩展虚拟磁盘</translation>
    </message>
    <message>
        <source>Remote Export Config File</source>
        <translation>远程导出配置文件</translation>
    </message>
    <message>
        <source>Remote Format HDD</source>
        <translation>远程格式化硬盘</translation>
    </message>
    <message>
        <source>Remote Import Config File</source>
        <translation>远程导入配置文件</translation>
    </message>
    <message>
        <source>Remote Lock File</source>
        <translation>远程锁定文件</translation>
    </message>
    <message>
        <source>Remote Login</source>
        <translation>远程登录</translation>
    </message>
    <message>
        <source>Remote Logout</source>
        <translation>远程注销</translation>
    </message>
    <message>
        <source>Remote Manual Alarm</source>
        <translation>远程手动报警</translation>
    </message>
    <message>
        <source>Remote Migrate Array</source>
        <translation>远程迁移阵列</translation>
    </message>
    <message>
        <source>Remote Operation: Export Picture File</source>
        <translation>远程导出图片文件</translation>
    </message>
    <message>
        <source>Remote Operation: Operate Tag</source>
        <translation>远程操作标签</translation>
    </message>
    <message>
        <source>Remote Operation: Start Capture</source>
        <translation>远程开始抓图</translation>
    </message>
    <message>
        <source>Remote Operation: Stop Capture</source>
        <translation>远程停止抓图</translation>
    </message>
    <message>
        <source>Remote Quick Config</source>
        <translation>远程一键配置</translation>
    </message>
    <message>
        <source>Remote RAID Adapter Upgrade</source>
        <translation>远程升级阵列卡</translation>
    </message>
    <message>
        <source>Remote Reboot</source>
        <translation>远程重启</translation>
    </message>
    <message>
        <source>Remote Rebuild Array</source>
        <translation>远程重建阵列</translation>
    </message>
    <message>
        <source>Remote Repair Virtual Disk</source>
        <translation>远程修复虚拟磁盘</translation>
    </message>
    <message>
        <source>Remote Set Auto-Rebuild</source>
        <translation>远程设置自动重建</translation>
    </message>
    <message>
        <source>Remote Shutdown</source>
        <translation>远程关机</translation>
    </message>
    <message>
        <source>Remote Start Recording</source>
        <translation>远程开始录像</translation>
    </message>
    <message>
        <source>Remote Unlock File</source>
        <translation>远程解锁文件</translation>
    </message>
    <message>
        <source>Remote Upgrade</source>
        <translation>远程升级</translation>
    </message>
    <message>
        <source>Remove Emap</source>
        <translation>删除电子地图</translation>
    </message>
    <message>
        <source>Remove Group</source>
        <translation>删除分组</translation>
    </message>
    <message>
        <source>Remove HotZone</source>
        <translation>删除热区</translation>
    </message>
    <message>
        <source>Remove Hotspot</source>
        <translation>删除热点</translation>
    </message>
    <message>
        <source>Remove MSM</source>
        <translation>删除流媒体服务器</translation>
    </message>
    <message>
        <source>Remove NVR</source>
        <translation>删除存储服务器</translation>
    </message>
    <message>
        <source>Remove TV Wall</source>
        <translation>删除电视墙</translation>
    </message>
    <message>
        <source>Remove User</source>
        <translation>删除用户</translation>
    </message>
    <message>
        <source>Remove board from Matrix Alarm</source>
        <translation>级联服务器子板拔出报警</translation>
    </message>
    <message>
        <source>Remove decoder</source>
        <translation>删除解码器</translation>
    </message>
    <message>
        <source>Remove device</source>
        <translation>删除设备</translation>
    </message>
    <message>
        <source>Reset length failed.</source>
        <translation>镜头初始化失败。</translation>
    </message>
    <message>
        <source>Restore status</source>
        <translation>恢复状态</translation>
    </message>
    <message>
        <source>Resume Cycle Decode</source>
        <translation>恢复轮巡解码</translation>
    </message>
    <message>
        <source>SMART Information</source>
        <translation>SMART 信息</translation>
    </message>
    <message>
        <source>Save Layout</source>
        <translation>保存布局</translation>
    </message>
    <message>
        <source>Scatter Screen</source>
        <translation>拆分屏幕</translation>
    </message>
    <message>
        <source>Scene Change Alarm</source>
        <translation>场景变更报警</translation>
    </message>
    <message>
        <source>Scene Change Detection</source>
        <translation>场景变更侦测</translation>
    </message>
    <message>
        <source>Screen</source>
        <translation>屏幕</translation>
    </message>
    <message>
        <source>Sensor Alarm</source>
        <translation>报警输入报警</translation>
    </message>
    <message>
        <source>Server Config</source>
        <translation>服务器配置</translation>
    </message>
    <message>
        <source>Server Status Information</source>
        <translation>服务器状态信息</translation>
    </message>
    <message>
        <source>Set Parameters Remotely</source>
        <translation>远程配置参数</translation>
    </message>
    <message>
        <source>Set all subsystem</source>
        <translation>设置所有子系统</translation>
    </message>
    <message>
        <source>Set cycle configuration</source>
        <translation>设置轮巡配置</translation>
    </message>
    <message>
        <source>Set decode channel switch</source>
        <translation>设置解码通道开关</translation>
    </message>
    <message>
        <source>Set display configuration</source>
        <translation>设置显示配置</translation>
    </message>
    <message>
        <source>Set plan array</source>
        <translation>设置计划组</translation>
    </message>
    <message>
        <source>Set plan table</source>
        <translation>设置计划表</translation>
    </message>
    <message>
        <source>Set remote replay</source>
        <translation>设置远程回放</translation>
    </message>
    <message>
        <source>Snapshot File Backup</source>
        <translation>抓图文件备份</translation>
    </message>
    <message>
        <source>Speed can&apos;t be empty.</source>
        <translation>速度不能为空。</translation>
    </message>
    <message>
        <source>Start Buzzer</source>
        <translation>启动蜂鸣器</translation>
    </message>
    <message>
        <source>Start Capture</source>
        <translation>开始抓图</translation>
    </message>
    <message>
        <source>Start Custom View Cycling</source>
        <translation>开始自定义视图轮巡</translation>
    </message>
    <message>
        <source>Start Cycle Decode</source>
        <translation>开始轮巡解码</translation>
    </message>
    <message>
        <source>Start Default View Cycling</source>
        <translation>开始默认视图轮巡</translation>
    </message>
    <message>
        <source>Start Dynamic Decoding</source>
        <translation>开始动态解码</translation>
    </message>
    <message>
        <source>Start Group Cycling</source>
        <translation>开始分组轮巡</translation>
    </message>
    <message>
        <source>Start PPPOE</source>
        <translation>启动 PPPoE</translation>
    </message>
    <message>
        <source>Start Passive Decoding</source>
        <translation>开始被动解码</translation>
    </message>
    <message>
        <source>Start Playback</source>
        <translation>开始回放</translation>
    </message>
    <message>
        <source>Start Playback Clip</source>
        <translation>开始回放剪辑</translation>
    </message>
    <message>
        <source>Start Playback Download</source>
        <translation>开始回放下载</translation>
    </message>
    <message>
        <source>Start Preview</source>
        <translation>开始预览</translation>
    </message>
    <message>
        <source>Start Preview Record</source>
        <translation>开始预览录像</translation>
    </message>
    <message>
        <source>Start Recording</source>
        <translation>开始录像</translation>
    </message>
    <message>
        <source>Start Voice Talk</source>
        <translation>开始语音对讲</translation>
    </message>
    <message>
        <source>Start cycle decode</source>
        <translation>开始轮巡解码</translation>
    </message>
    <message>
        <source>Start dynamic decode</source>
        <translation>开始动态解码</translation>
    </message>
    <message>
        <source>Start passive decode</source>
        <translation>开始被动解码</translation>
    </message>
    <message>
        <source>Start transfer audio</source>
        <translation>开始传输音频</translation>
    </message>
    <message>
        <source>Start transfer video</source>
        <translation>开始传输视频</translation>
    </message>
    <message>
        <source>Stop Capture</source>
        <translation>停止抓图</translation>
    </message>
    <message>
        <source>Stop Custom View Cycling</source>
        <translation>停止自定义视图轮巡</translation>
    </message>
    <message>
        <source>Stop Cycle Decode</source>
        <translation>停止轮巡解码</translation>
    </message>
    <message>
        <source>Stop DecodingSound</source>
        <translation>关闭解码声音</translation>
    </message>
    <message>
        <source>Stop Default View Cycling</source>
        <translation>停止默认视图轮巡</translation>
    </message>
    <message>
        <source>Stop Dynamic Decoding</source>
        <translation>停止动态解码</translation>
    </message>
    <message>
        <source>Stop Group Cycling</source>
        <translation>停止分组轮巡</translation>
    </message>
    <message>
        <source>Stop PPPOE</source>
        <translation>停止 PPPoE</translation>
    </message>
    <message>
        <source>Stop Passive Decoding</source>
        <translation>停止被动解码</translation>
    </message>
    <message>
        <source>Stop Playback</source>
        <translation>停止回放</translation>
    </message>
    <message>
        <source>Stop Playback Clip</source>
        <translation>停止回放剪辑</translation>
    </message>
    <message>
        <source>Stop Playback Download</source>
        <translation>停止回放下载</translation>
    </message>
    <message>
        <source>Stop Preview</source>
        <translation>停止预览</translation>
    </message>
    <message>
        <source>Stop Preview Record</source>
        <translation>停止预览录像</translation>
    </message>
    <message>
        <source>Stop Recording</source>
        <translation>停止录像</translation>
    </message>
    <message>
        <source>Stop Start Recording</source>
        <translation>远程停止录像</translation>
    </message>
    <message>
        <source>Stop Voice Talk</source>
        <translation>停止语音对讲</translation>
    </message>
    <message>
        <source>Stop cycle decode</source>
        <translation>停止轮巡解码</translation>
    </message>
    <message>
        <source>Stop dynamic decode</source>
        <translation>停止动态解码</translation>
    </message>
    <message>
        <source>Stop passive decode</source>
        <translation>停止被动解码</translation>
    </message>
    <message>
        <source>Stop transfer audio</source>
        <translation>停止传输音频</translation>
    </message>
    <message>
        <source>Stop transfer video</source>
        <translation>停止传输视频</translation>
    </message>
    <message>
        <source>StorageServer</source>
        <translation>存储服务器</translation>
    </message>
    <message>
        <source>StreamMediaServer</source>
        <translation>流媒体服务器</translation>
    </message>
    <message>
        <source>SubBoard</source>
        <translation>子板</translation>
    </message>
    <message>
        <source>SubSystem</source>
        <translation>子系统</translation>
    </message>
    <message>
        <source>Subsystem reboot</source>
        <translation>子系统重启</translation>
    </message>
    <message>
        <source>Subsystem reboot abnormal</source>
        <translation>子系统异常重启</translation>
    </message>
    <message>
        <source>Sudden Change of Sound Intensity</source>
        <translation>声强突变</translation>
    </message>
    <message>
        <source>System Log</source>
        <translation>系统日志</translation>
    </message>
    <message>
        <source>SystemLog</source>
        <translation>系统日志</translation>
    </message>
    <message>
        <source>TV Wall</source>
        <translation>电视墙</translation>
    </message>
    <message>
        <source>TV walls</source>
        <translation>电视墙</translation>
    </message>
    <message>
        <source>The earlier release&apos;s file is kept as %1</source>
        <translation>旧版本的文件已保留为 %1</translation>
    </message>
    <message>
        <source>The start time should be earlier than  end time.</source>
        <translation>开始时间应早于结束时间。</translation>
    </message>
    <message>
        <source>The total patrol path number has already achieved maximum.</source>
        <translation>巡航点数量已达上限。</translation>
    </message>
    <message>
        <source>These parts of the earlier release&apos;s data could not be taken over: %1.</source>
        <translation>旧版本的以下数据未能迁移：%1。</translation>
    </message>
    <message>
        <source>Time can&apos;t be empty.</source>
        <translation>时间不能为空。</translation>
    </message>
    <message>
        <source>Trancsparency setup</source>
        <translation>设置透明度</translation>
    </message>
    <message>
        <source>Traversing Virtual Plane Starts</source>
        <translation>越界侦测开始</translation>
    </message>
    <message>
        <source>Traversing Virtual Plane Stops</source>
        <translation>越界侦测结束</translation>
    </message>
    <message>
        <source>Trun Off</source>
        <translation>关机</translation>
    </message>
    <message>
        <source>Turn On</source>
        <translation>开机</translation>
    </message>
    <message>
        <source>UnLock</source>
        <translation>解锁</translation>
    </message>
    <message>
        <source>Unknown AUX Alarm</source>
        <translation>未知辅助报警</translation>
    </message>
    <message>
        <source>UpLoad LOGO</source>
        <translation>上传徽标</translation>
    </message>
    <message>
        <source>User</source>
        <translation>用户</translation>
    </message>
    <message>
        <source>User Login</source>
        <translation>用户登录</translation>
    </message>
    <message>
        <source>User Logout</source>
        <translation>用户注销</translation>
    </message>
    <message>
        <source>VCA Alarm Starts</source>
        <translation>智能报警开始</translation>
    </message>
    <message>
        <source>VCA Alarm Stops</source>
        <translation>智能报警结束</translation>
    </message>
    <message>
        <source>VCA Audio Input Exception Starts</source>
        <translation>智能音频输入异常开始</translation>
    </message>
    <message>
        <source>VCA Audio Input Exception Stops</source>
        <translation>智能音频输入异常结束</translation>
    </message>
    <message>
        <source>VCA Detection</source>
        <translation>智能侦测</translation>
    </message>
    <message>
        <source>VCA Exception</source>
        <translation>智能分析异常</translation>
    </message>
    <message>
        <source>VCA Face Detection Starts</source>
        <translation>智能人脸侦测开始</translation>
    </message>
    <message>
        <source>VCA Face Detection Stops</source>
        <translation>智能人脸侦测结束</translation>
    </message>
    <message>
        <source>VCA Sound Intensity Mutatain Starts</source>
        <translation>智能声强突变开始</translation>
    </message>
    <message>
        <source>VCA Sound Intensity Mutatain Stops</source>
        <translation>智能声强突变结束</translation>
    </message>
    <message>
        <source>VCA Sudden Scene Change Starts</source>
        <translation>智能场景突变开始</translation>
    </message>
    <message>
        <source>VCA Sudden Scene Change Stops</source>
        <translation>智能场景突变结束</translation>
    </message>
    <message>
        <source>VCA enter area Alarm</source>
        <translation>进入区域报警</translation>
    </message>
    <message>
        <source>VCA exit area Alarm</source>
        <translation>离开区域报警</translation>
    </message>
    <message>
        <source>VCA high density</source>
        <translation>人员聚集</translation>
    </message>
    <message>
        <source>VCA intrusion Alarm</source>
        <translation>区域入侵报警</translation>
    </message>
    <message>
        <source>VCA left take Alarm</source>
        <translation>物品遗留或拿取报警</translation>
    </message>
    <message>
        <source>VCA loiter Alarm</source>
        <translation>徘徊报警</translation>
    </message>
    <message>
        <source>VCA parking Alarm</source>
        <translation>停车报警</translation>
    </message>
    <message>
        <source>VCA running Alarm</source>
        <translation>奔跑报警</translation>
    </message>
    <message>
        <source>VCA traverse plane Alarm</source>
        <translation>越界报警</translation>
    </message>
    <message>
        <source>Varnel zhuan yong</source>
        <translation>Varnel 专用</translation>
    </message>
    <message>
        <source>Vedio source cut</source>
        <translation>切换视频源</translation>
    </message>
    <message>
        <source>Video Input Exception</source>
        <translation>视频输入异常</translation>
    </message>
    <message>
        <source>Video Lost</source>
        <translation>视频丢失</translation>
    </message>
    <message>
        <source>Video Out Standard Mismatch</source>
        <translation>视频输出制式不匹配</translation>
    </message>
    <message>
        <source>Video Quality Diagnostics Alarm</source>
        <translation>视频质量诊断报警</translation>
    </message>
    <message>
        <source>Video Signal error Alarm</source>
        <translation>视频信号异常报警</translation>
    </message>
    <message>
        <source>Video Standard Mismatch Alarm</source>
        <translation>视频制式不匹配报警</translation>
    </message>
    <message>
        <source>Video Tampering Starts</source>
        <translation>视频遮挡开始</translation>
    </message>
    <message>
        <source>Video Tampering Stops</source>
        <translation>视频遮挡结束</translation>
    </message>
    <message>
        <source>Video lost Alarm</source>
        <translation>视频丢失报警</translation>
    </message>
    <message>
        <source>Video tampering Alarm</source>
        <translation>视频遮挡报警</translation>
    </message>
    <message>
        <source>Voice Talking Ends</source>
        <translation>语音对讲结束</translation>
    </message>
    <message>
        <source>Voice Talking Starts</source>
        <translation>语音对讲开始</translation>
    </message>
    <message>
        <source>Wireless AUX Alarm</source>
        <translation>无线报警</translation>
    </message>
    <message>
        <source>Wireless Alarm Starts</source>
        <translation>无线报警开始</translation>
    </message>
    <message>
        <source>Wireless Alarm Stops</source>
        <translation>无线报警结束</translation>
    </message>
    <message>
        <source>accounts, rights and settings</source>
        <translation>用户、权限和设置</translation>
    </message>
    <message>
        <source>controls PTZ failed.</source>
        <translation>云台控制失败。</translation>
    </message>
    <message>
        <source>create group failed!</source>
        <translation>创建分组失败！</translation>
    </message>
    <message>
        <source>decoding devices</source>
        <translation>解码设备</translation>
    </message>
    <message>
        <source>delete alarm input failed!</source>
        <translation>删除报警输入失败！</translation>
    </message>
    <message>
        <source>delete camera failed!</source>
        <translation>删除摄像机失败！</translation>
    </message>
    <message>
        <source>delete decode output failed!</source>
        <translation>删除解码输出失败！</translation>
    </message>
    <message>
        <source>delete group failed!</source>
        <translation>删除分组失败！</translation>
    </message>
    <message>
        <source>encoding devices</source>
        <translation>编码设备</translation>
    </message>
    <message>
        <source>get preset failed.</source>
        <translation>获取预置点失败。</translation>
    </message>
    <message>
        <source>groups, cameras and servers</source>
        <translation>分组、摄像机和服务器</translation>
    </message>
    <message>
        <source>is not exist.</source>
        <translation>不存在。</translation>
    </message>
    <message>
        <source>logs, and the lists of clips and snapshots</source>
        <translation>日志以及剪辑和抓图列表</translation>
    </message>
    <message>
        <source>manual track failed.</source>
        <translation>手动跟踪失败。</translation>
    </message>
    <message>
        <source>maps</source>
        <translation>地图</translation>
    </message>
    <message>
        <source>modify alarm input failed!</source>
        <translation>修改报警输入失败！</translation>
    </message>
    <message>
        <source>modify camera failed!</source>
        <translation>修改摄像机失败！</translation>
    </message>
    <message>
        <source>modify decode output failed!</source>
        <translation>修改解码输出失败！</translation>
    </message>
    <message>
        <source>modify group failed!</source>
        <translation>修改分组失败！</translation>
    </message>
    <message>
        <source>set preset failed.</source>
        <translation>设置预置点失败。</translation>
    </message>
    <message>
        <source>views</source>
        <translation>视图</translation>
    </message>
    <message>
        <source>None of its accounts is complete.</source>
        <translation>其中没有一个完整的用户。</translation>
    </message>
    <message>
        <source>groups</source>
        <translation>分组</translation>
    </message>
    <message>
        <source>cameras</source>
        <translation>摄像机</translation>
    </message>
    <message>
        <source>alarm inputs</source>
        <translation>报警输入</translation>
    </message>
    <message>
        <source>decode outputs</source>
        <translation>解码输出</translation>
    </message>
    <message>
        <source>storage servers</source>
        <translation>存储服务器</translation>
    </message>
    <message>
        <source>stream-media servers</source>
        <translation>流媒体服务器</translation>
    </message>
    <message>
        <source>accounts</source>
        <translation>用户</translation>
    </message>
    <message>
        <source>rights of accounts</source>
        <translation>用户权限</translation>
    </message>
    <message>
        <source>devices</source>
        <translation>设备</translation>
    </message>
    <message>
        <source>channels, inputs and outputs of devices</source>
        <translation>设备的通道、输入和输出</translation>
    </message>
    <message>
        <source>Entries that lack a needed value, or whose number another one has, were left out:</source>
        <translation>以下条目缺少必要的值或编号重复，未被采用：</translation>
    </message>
    <message>
        <source>Nothing was changed. The next start tries it again.</source>
        <translation>未做任何更改，下次启动时会重试。</translation>
    </message>
    <message>
        <source>Without accounts, anybody could register as super user. Put an undamaged copy in the place of %1, or take that file away to begin without its data.</source>
        <translation>没有用户时，任何人都可以注册为超级用户。请用完好的副本替换 %1，或移走该文件以便不带其数据重新开始。</translation>
    </message>
    <message>
        <source>; </source>
        <comment>between the parts of a list</comment>
        <translation>；</translation>
    </message>
    <message>
        <source>The imported folder %1 cannot be made on this computer. %2 takes its place.</source>
        <translation>无法在本计算机上创建导入的文件夹 %1，改用 %2。</translation>
    </message>
    <message>
        <source>The imported alarm sound %1 is not on this computer. %2 takes its place.</source>
        <translation>本计算机上没有导入的报警声音 %1，改用 %2。</translation>
    </message>
    <message>
        <source>This folder does not answer: %1</source>
        <translation>此文件夹无响应：%1</translation>
    </message>
</context>
<context>
    <name>SMSConfigUi</name>
    <message>
        <source>No groups</source>
        <translation>暂无分组</translation>
    </message>
</context>
<context>
    <name>ScheduleWidgetClass</name>
    <message>
        <source>Add</source>
        <translation>添加</translation>
    </message>
    <message>
        <source>Clear All</source>
        <translation>全部清空</translation>
    </message>
    <message>
        <source>Copy Day to</source>
        <translation>复制当天到</translation>
    </message>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Drag across a day to add a time period. Drag a period or its edges to change it.</source>
        <translation>在某一天上拖动可添加时间段；拖动时间段或其边缘可进行修改。</translation>
    </message>
    <message>
        <source>End Time</source>
        <translation>结束时间</translation>
    </message>
    <message>
        <source>Name:</source>
        <translation>名称：</translation>
    </message>
    <message>
        <source>Other</source>
        <translation>其他</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>保存</translation>
    </message>
    <message>
        <source>Start Time</source>
        <translation>开始时间</translation>
    </message>
</context>
<context>
    <name>Sentrel::CAlarmEvent</name>
    <message>
        <source>Alarm Event</source>
        <translation>报警事件</translation>
    </message>
    <message>
        <source>Are you sure you want to clear alarm information?</source>
        <translation>确定要清除报警信息吗？</translation>
    </message>
    <message>
        <source>Are you sure you want to clear event information?</source>
        <translation>确定要清除事件信息吗？</translation>
    </message>
    <message>
        <source>Auto Hide</source>
        <translation>自动隐藏</translation>
    </message>
    <message>
        <source>Clear</source>
        <translation>清除</translation>
    </message>
    <message>
        <source>Clear Info</source>
        <translation>清除信息</translation>
    </message>
    <message>
        <source>Close AutoPreview</source>
        <translation>关闭自动预览</translation>
    </message>
    <message>
        <source>Close Sound</source>
        <translation>关闭声音</translation>
    </message>
    <message>
        <source>Do you want to configure email?</source>
        <translation>尚未配置邮件，是否现在配置？</translation>
    </message>
    <message>
        <source>Hide</source>
        <translation>收起</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Lock</source>
        <translation>锁定</translation>
    </message>
    <message>
        <source>Maximize</source>
        <translation>最大化</translation>
    </message>
    <message>
        <source>No alarms</source>
        <translation>没有报警</translation>
    </message>
    <message>
        <source>No events</source>
        <translation>没有事件</translation>
    </message>
    <message>
        <source>Open AutoPreview</source>
        <translation>开启自动预览</translation>
    </message>
    <message>
        <source>Open Sound</source>
        <translation>开启声音</translation>
    </message>
    <message>
        <source>Show</source>
        <translation>展开</translation>
    </message>
    <message>
        <source>No alarm sends an e-mail while %1 is signed in: the right &quot;Send Email&quot; is missing.</source>
        <translation>%1 登录期间，报警不会发送邮件：缺少“发送邮件”权限。</translation>
    </message>
</context>
<context>
    <name>Sentrel::CBaseDragFrame</name>
    <message>
        <source> Stop it now?</source>
        <translation>是否立即停止？</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
</context>
<context>
    <name>Sentrel::CBaseSysOpt</name>
    <message>
        <source>The entry is too long.</source>
        <translation>输入的内容过长。</translation>
    </message>
    <message>
        <source>The settings were not saved.</source>
        <translation>设置未保存。</translation>
    </message>
</context>
<context>
    <name>Sentrel::CControlPanelFrame</name>
    <message>
        <source>Control Panel</source>
        <translation>控制面板</translation>
    </message>
</context>
<context>
    <name>Sentrel::CDefaultControlPanel</name>
    <message>
        <source>Maintenance and Management</source>
        <translation>维护与管理</translation>
    </message>
    <message>
        <source>Operation and Control</source>
        <translation>操作与控制</translation>
    </message>
</context>
<context>
    <name>Sentrel::CEventManagement</name>
    <message>
        <source>Audio Detection</source>
        <translation>音频侦测</translation>
    </message>
    <message>
        <source>Camera Group</source>
        <translation>摄像机分组</translation>
    </message>
    <message>
        <source>Configure of alarm, abnormal parameters and linkage actions of the servers.</source>
        <translation>配置服务器的报警、异常参数及联动动作。</translation>
    </message>
    <message>
        <source>Defocus Detection</source>
        <translation>虚焦侦测</translation>
    </message>
    <message>
        <source>Event Management</source>
        <translation>事件管理</translation>
    </message>
    <message>
        <source>Face Detection</source>
        <translation>人脸侦测</translation>
    </message>
    <message>
        <source>Intrusion</source>
        <translation>区域入侵</translation>
    </message>
    <message>
        <source>Motion Detection</source>
        <translation>移动侦测</translation>
    </message>
    <message>
        <source>Pir Alarm</source>
        <translation>PIR 报警</translation>
    </message>
    <message>
        <source>Scene Change</source>
        <translation>场景变更</translation>
    </message>
    <message>
        <source>Tampering Alarm</source>
        <translation>遮挡报警</translation>
    </message>
    <message>
        <source>Traverse Plane</source>
        <translation>越界侦测</translation>
    </message>
    <message>
        <source>VCA Exception</source>
        <translation>智能侦测</translation>
    </message>
    <message>
        <source>Video Loss</source>
        <translation>视频丢失</translation>
    </message>
    <message>
        <source>An event is being edited.</source>
        <translation>正在编辑事件。</translation>
    </message>
</context>
<context>
    <name>Sentrel::CFileMenu</name>
    <message>
        <source>&amp;File</source>
        <translation>文件(&amp;F)</translation>
    </message>
    <message>
        <source>Open Log File</source>
        <translation>打开日志文件</translation>
    </message>
    <message>
        <source>Open Snapshot File</source>
        <translation>打开抓图文件</translation>
    </message>
    <message>
        <source>Open Video File</source>
        <translation>打开视频文件</translation>
    </message>
</context>
<context>
    <name>Sentrel::CGuideDlg</name>
    <message>
        <source>Camera Linkage</source>
        <translation>摄像机联动</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>Complete</source>
        <translation>完成</translation>
    </message>
    <message>
        <source>Device Management</source>
        <translation>设备管理</translation>
    </message>
    <message>
        <source>Group Management</source>
        <translation>分组管理</translation>
    </message>
    <message>
        <source>Guide</source>
        <translation>向导</translation>
    </message>
    <message>
        <source>Record Schedule</source>
        <translation>录像计划</translation>
    </message>
    <message>
        <source>Support camera linkage when tampering alarm or video loss happened 
Alarm linkage becomes more perfect</source>
        <translation>遮挡报警或视频丢失时支持摄像机联动
报警联动更加完善</translation>
    </message>
    <message>
        <source>Support view operation when previewing or playback 
Management of cameras is more diverse</source>
        <translation>预览和回放均支持视图操作
摄像机管理方式更加多样</translation>
    </message>
    <message>
        <source>Support web access 
Remote management and monitoring for devices becomes more convenient</source>
        <translation>支持网页访问
设备的远程管理和监控更加方便</translation>
    </message>
    <message>
        <source>View Operation</source>
        <translation>视图操作</translation>
    </message>
    <message>
        <source>Web Access</source>
        <translation>网页访问</translation>
    </message>
</context>
<context>
    <name>Sentrel::CHelpMenu</name>
    <message>
        <source>&amp;Help</source>
        <translation>帮助(&amp;H)</translation>
    </message>
    <message>
        <source>About</source>
        <translation>关于</translation>
    </message>
    <message>
        <source>Cannot find the user manual.</source>
        <translation>找不到用户手册。</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Language</source>
        <translation>语言</translation>
    </message>
    <message>
        <source>Open Guide</source>
        <translation>打开向导</translation>
    </message>
    <message>
        <source>Switch Language failed!</source>
        <translation>切换语言失败！</translation>
    </message>
    <message>
        <source>Switch Language succeeded.</source>
        <translation>切换语言成功。</translation>
    </message>
    <message>
        <source>Switch Language will take effect after rebooting, do you want to continue?</source>
        <translation>切换语言将在重启软件后生效，是否继续？</translation>
    </message>
    <message>
        <source>The skin could not be changed.</source>
        <translation>无法更换皮肤。</translation>
    </message>
</context>
<context>
    <name>Sentrel::CKeyboardJoystickModel</name>
    <message>
        <source>Cruise</source>
        <translation>巡航</translation>
    </message>
    <message>
        <source>Downward</source>
        <translation>向下</translation>
    </message>
    <message>
        <source>Fast</source>
        <translation>加速</translation>
    </message>
    <message>
        <source>Feature Name</source>
        <translation>功能名称</translation>
    </message>
    <message>
        <source>Focus Far (-)</source>
        <translation>聚焦远 (-)</translation>
    </message>
    <message>
        <source>Focus Near (+)</source>
        <translation>聚焦近 (+)</translation>
    </message>
    <message>
        <source>IRIS Close (-)</source>
        <translation>光圈减小 (-)</translation>
    </message>
    <message>
        <source>IRIS Open (+)</source>
        <translation>光圈增大 (+)</translation>
    </message>
    <message>
        <source>Leftward</source>
        <translation>向左</translation>
    </message>
    <message>
        <source>Light Power On</source>
        <translation>打开灯光</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>序号</translation>
    </message>
    <message>
        <source>PC Keyboard</source>
        <translation>电脑键盘</translation>
    </message>
    <message>
        <source>Pan Auto</source>
        <translation>自动扫描</translation>
    </message>
    <message>
        <source>Preset</source>
        <translation>预置点</translation>
    </message>
    <message>
        <source>Preview PTZ Switch</source>
        <translation>预览/云台切换</translation>
    </message>
    <message>
        <source>Rightward</source>
        <translation>向右</translation>
    </message>
    <message>
        <source>Slow</source>
        <translation>减速</translation>
    </message>
    <message>
        <source>Snapshot</source>
        <translation>抓图</translation>
    </message>
    <message>
        <source>The default configuration can not be modified.</source>
        <translation>默认配置不能修改。</translation>
    </message>
    <message>
        <source>To Lower Left</source>
        <translation>左下</translation>
    </message>
    <message>
        <source>To Lower Right</source>
        <translation>右下</translation>
    </message>
    <message>
        <source>To Upper Left</source>
        <translation>左上</translation>
    </message>
    <message>
        <source>To Upper Right</source>
        <translation>右上</translation>
    </message>
    <message>
        <source>Track</source>
        <translation>轨迹</translation>
    </message>
    <message>
        <source>USB Joystick</source>
        <translation>USB 摇杆</translation>
    </message>
    <message>
        <source>Upward</source>
        <translation>向上</translation>
    </message>
    <message>
        <source>Wipre Power On</source>
        <translation>打开雨刷</translation>
    </message>
    <message>
        <source>Zoom In (+)</source>
        <translation>放大 (+)</translation>
    </message>
    <message>
        <source>Zoom Out (-)</source>
        <translation>缩小 (-)</translation>
    </message>
</context>
<context>
    <name>Sentrel::CMainWindow</name>
    <message>
        <source>Do you still want to exit?</source>
        <translation>仍要退出吗？</translation>
    </message>
    <message>
        <source>Exit</source>
        <translation>退出</translation>
    </message>
</context>
<context>
    <name>Sentrel::CPageTabBar</name>
    <message>
        <source>Close</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>Open in New Window</source>
        <translation>在新窗口中打开</translation>
    </message>
</context>
<context>
    <name>Sentrel::CRecordSchedule</name>
    <message>
        <source>Camera Group</source>
        <translation>摄像机分组</translation>
    </message>
    <message>
        <source>Configure the recording schedule and related parameters.</source>
        <translation>配置录像计划及相关参数。</translation>
    </message>
    <message>
        <source>Encoder Record Schedule</source>
        <translation>编码设备录像计划</translation>
    </message>
    <message>
        <source>Failed to connect to the storage server.</source>
        <translation>连接存储服务器失败。</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>Record Schedule</source>
        <translation>录像计划</translation>
    </message>
    <message>
        <source>Record schedule config parameters have been modified, do you want to save?</source>
        <translation>录像计划参数已修改，是否保存？</translation>
    </message>
    <message>
        <source>Save failed! Failed camera list:</source>
        <translation>保存失败！失败的摄像机：</translation>
    </message>
    <message>
        <source>Save successful.</source>
        <translation>保存成功。</translation>
    </message>
    <message>
        <source>Save successful.Please restart the Storage Server to activate the new settings.</source>
        <translation>保存成功。请重启存储服务器以使新设置生效。</translation>
    </message>
    <message>
        <source>Snapshot Schedule</source>
        <translation>抓图计划</translation>
    </message>
    <message>
        <source>Storage Server Record Schedule</source>
        <translation>存储服务器录像计划</translation>
    </message>
    <message>
        <source>This camera has no snapshot schedule that could be copied.</source>
        <translation>该摄像机没有可复制的抓图计划。</translation>
    </message>
    <message>
        <source>This camera has no storage server whose schedule could be copied.</source>
        <translation>该摄像机没有存储服务器，因此没有可复制的录像计划。</translation>
    </message>
    <message>
        <source>Nothing was saved. The page now shows the present settings.</source>
        <translation>没有保存任何内容。页面现在显示当前设置。</translation>
    </message>
</context>
<context>
    <name>Sentrel::CResolutionMenu</name>
    <message>
        <source>Full Screen</source>
        <translation>全屏</translation>
    </message>
</context>
<context>
    <name>Sentrel::CResourceMgr</name>
    <message>
        <source>Device Management</source>
        <translation>设备管理</translation>
    </message>
    <message>
        <source>Server resources management and import, export, modify, configure of the group resources.</source>
        <translation>管理服务器资源，导入、导出、修改和配置分组资源。</translation>
    </message>
    <message>
        <source>Stream Media Server: Transmitting real-time audio and video streaming, reduce device network pressure</source>
        <translation>流媒体服务器：转发实时音视频流，减轻设备的网络压力</translation>
    </message>
    <message>
        <source>You can add CascadingServer: Orbeck</source>
        <translation>可添加的级联服务器：Orbeck</translation>
    </message>
    <message>
        <source>You can add DecodeDevice: Decoder/Sentrel DecodeCard server</source>
        <translation>可添加的解码设备：解码器/Sentrel 解码服务器</translation>
    </message>
    <message>
        <source>You can add EncodeDevice: DVR/DVS/NVR/IPC/IPD/Sentrel TAVEX/Sentrel EncodeCard server</source>
        <translation>可添加的编码设备：DVR/DVS/NVR/IPC/IPD/Sentrel TAVEX/Sentrel 编码服务器</translation>
    </message>
    <message>
        <source>You can add NVR: CVR/Sentrel NVR</source>
        <translation>可添加的存储服务器：CVR/Sentrel NVR</translation>
    </message>
</context>
<context>
    <name>Sentrel::CSentrelApplication</name>
    <message>
        <source>Board</source>
        <translation>子板</translation>
    </message>
    <message>
        <source>Client is already running.</source>
        <translation>客户端已在运行。</translation>
    </message>
    <message>
        <source>Fan</source>
        <translation>风扇</translation>
    </message>
    <message>
        <source>Log entries that were lost: %1</source>
        <translation>丢失的日志条数：%1</translation>
    </message>
    <message>
        <source>Main Board</source>
        <translation>主板</translation>
    </message>
    <message>
        <source>Sub System</source>
        <translation>子系统</translation>
    </message>
    <message>
        <source>The client&apos;s databases cannot be opened.</source>
        <translation>无法打开客户端的数据库。</translation>
    </message>
    <message>
        <source>The client&apos;s databases cannot be read. Another program may be using them.</source>
        <translation>无法读取客户端的数据库，可能正被其他程序占用。</translation>
    </message>
    <message>
        <source>The connection to the devices cannot be set up. Please install the client again.</source>
        <translation>无法建立与设备的连接。请重新安装客户端。</translation>
    </message>
    <message>
        <source>The device types cannot be loaded. Please install the client again.</source>
        <translation>无法加载设备类型。请重新安装客户端。</translation>
    </message>
    <message>
        <source>The log cannot be written. Another program may be using the database &quot;Local&quot;, the disk may be full or the file damaged. New entries wait in memory.</source>
        <translation>无法写入日志。数据库“Local”可能正被其他程序占用，也可能磁盘已满或文件已损坏。新的日志暂存在内存中。</translation>
    </message>
    <message>
        <source>The log is being written again.</source>
        <translation>日志已恢复写入。</translation>
    </message>
    <message>
        <source>The pages cannot be loaded. Please install the client again.</source>
        <translation>无法加载页面。请重新安装客户端。</translation>
    </message>
    <message>
        <source>The plug-in &quot;%1&quot; has not started. Its devices and pages are missing.</source>
        <translation>插件“%1”未能启动，其设备和页面不可用。</translation>
    </message>
    <message>
        <source>The screen resolution is lower than 1024*768. Do you want to continue?</source>
        <translation>屏幕分辨率低于 1024*768，是否继续？</translation>
    </message>
    <message>
        <source>The system does not let the client start its work in the background. Please restart the computer.</source>
        <translation>系统不允许客户端在后台启动工作。请重启计算机。</translation>
    </message>
    <message>
        <source>The web server has not started. Another program may be using its port %1.</source>
        <translation>Web 服务器未能启动，端口 %1 可能已被其他程序占用。</translation>
    </message>
</context>
<context>
    <name>Sentrel::CServerPart</name>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>Storage Server Management</source>
        <translation>存储服务器管理</translation>
    </message>
    <message>
        <source>not set</source>
        <translation>未设置</translation>
    </message>
    <message>
        <source>The advanced settings were not taken.</source>
        <translation>未采用高级设置。</translation>
    </message>
</context>
<context>
    <name>Sentrel::CSplashScreen</name>
    <message>
        <source>Version %1</source>
        <translation>版本 %1</translation>
    </message>
</context>
<context>
    <name>Sentrel::CSysOptAlarmSound</name>
    <message>
        <source>Audio Files</source>
        <translation>音频文件</translation>
    </message>
    <message>
        <source>Open Audio File</source>
        <translation>打开音频文件</translation>
    </message>
</context>
<context>
    <name>Sentrel::CSysOptEmailSettings</name>
    <message>
        <source>Address cannot contain the following symbol (&apos;).</source>
        <translation>地址不能包含符号 (&apos;)。</translation>
    </message>
    <message>
        <source>Length of Email Address must less than 48 characters.</source>
        <translation>邮件地址不能超过 48 个字符。</translation>
    </message>
    <message>
        <source>Name cannot contain the following symbol (&apos;).</source>
        <translation>名称不能包含符号 (&apos;)。</translation>
    </message>
    <message>
        <source>Password contain the following symbol (&apos;).</source>
        <translation>密码不能包含符号 (&apos;)。</translation>
    </message>
    <message>
        <source>SMTP cannot contain the following symbol (&apos;).</source>
        <translation>SMTP 服务器不能包含符号 (&apos;)。</translation>
    </message>
    <message>
        <source>SMTP port No. ranges from 0 to 65535.</source>
        <translation>SMTP 端口号的范围为 0 至 65535。</translation>
    </message>
    <message>
        <source>Enter one e-mail address in this field.</source>
        <translation>请在此栏中输入一个邮件地址。</translation>
    </message>
    <message>
        <source>Enter the password for this mail server.</source>
        <translation>请输入此邮件服务器的密码。</translation>
    </message>
</context>
<context>
    <name>Sentrel::CSysOptFileSettings</name>
    <message>
        <source>Do you still want to save the path(s)?</source>
        <translation>是否仍要保存该路径？</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>No files can be written to the folder &quot;%1&quot;.</source>
        <translation>无法向文件夹“%1”写入文件。</translation>
    </message>
    <message>
        <source>Picture files directory space is not enough.</source>
        <translation>图片文件目录空间不足。</translation>
    </message>
    <message>
        <source>Video files directory space is not enough.</source>
        <translation>录像文件目录空间不足。</translation>
    </message>
</context>
<context>
    <name>Sentrel::CSysOptKeyboardJoystick</name>
    <message>
        <source>NULL</source>
        <translation>无</translation>
    </message>
</context>
<context>
    <name>Sentrel::CSysOptSysInfo</name>
    <message>
        <source>%1 Days</source>
        <translation>%1 天</translation>
    </message>
    <message>
        <source>10m</source>
        <translation>10 分钟</translation>
    </message>
    <message>
        <source>3m</source>
        <translation>3 分钟</translation>
    </message>
    <message>
        <source>5m</source>
        <translation>5 分钟</translation>
    </message>
    <message>
        <source>A Month</source>
        <translation>一个月</translation>
    </message>
    <message>
        <source>A Week</source>
        <translation>一周</translation>
    </message>
    <message>
        <source>Best</source>
        <translation>最好</translation>
    </message>
    <message>
        <source>Better</source>
        <translation>较好</translation>
    </message>
    <message>
        <source>COM1</source>
        <translation>COM1</translation>
    </message>
    <message>
        <source>COM2</source>
        <translation>COM2</translation>
    </message>
    <message>
        <source>COM3</source>
        <translation>COM3</translation>
    </message>
    <message>
        <source>COM4</source>
        <translation>COM4</translation>
    </message>
    <message>
        <source>Full Screen</source>
        <translation>满屏</translation>
    </message>
    <message>
        <source>Half a Month</source>
        <translation>半个月</translation>
    </message>
    <message>
        <source>NULL</source>
        <translation>无</translation>
    </message>
    <message>
        <source>Normal</source>
        <translation>一般</translation>
    </message>
    <message>
        <source>Original Proportions</source>
        <translation>原始比例</translation>
    </message>
    <message>
        <source>Self-adaptive</source>
        <translation>自适应</translation>
    </message>
    <message>
        <source>Shortest Delay</source>
        <translation>最短延时</translation>
    </message>
</context>
<context>
    <name>Sentrel::CSystemMenu</name>
    <message>
        <source>%1 already exists. Do you want to replace it?</source>
        <translation>%1 已存在，是否替换？</translation>
    </message>
    <message>
        <source>&amp;System</source>
        <translation>系统(&amp;S)</translation>
    </message>
    <message>
        <source>Config Files</source>
        <translation>配置文件</translation>
    </message>
    <message>
        <source>Database Files</source>
        <translation>数据库文件</translation>
    </message>
    <message>
        <source>Export Client Config File</source>
        <translation>导出客户端配置文件</translation>
    </message>
    <message>
        <source>Export Database File</source>
        <translation>导出数据库文件</translation>
    </message>
    <message>
        <source>Export databases successful.</source>
        <translation>数据库导出成功。</translation>
    </message>
    <message>
        <source>Import Client Config File</source>
        <translation>导入客户端配置文件</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>No Export Configuration File privilege.</source>
        <translation>没有导出配置文件的权限。</translation>
    </message>
    <message>
        <source>No import Configuration File privilege.</source>
        <translation>没有导入配置文件的权限。</translation>
    </message>
    <message>
        <source>Please Select A Database File</source>
        <translation>请选择数据库文件</translation>
    </message>
    <message>
        <source>Some device is proceeding broadcast or voice talk, Stop it now?</source>
        <translation>有设备正在广播或对讲，是否立即停止？</translation>
    </message>
    <message>
        <source>Switch User</source>
        <translation>切换用户</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>Import databases successful. Please restart the software. Changes made until then will be lost.</source>
        <translation>数据库导入成功，请重启软件。重启前所做的更改将丢失。</translation>
    </message>
</context>
<context>
    <name>Sentrel::CToolMenu</name>
    <message>
        <source>&amp;Tools</source>
        <translation>工具(&amp;T)</translation>
    </message>
    <message>
        <source>Broadcast</source>
        <translation>广播</translation>
    </message>
    <message>
        <source>Device Setalarm</source>
        <translation>设备布防</translation>
    </message>
    <message>
        <source>I/O Control</source>
        <translation>报警输出控制</translation>
    </message>
    <message>
        <source>Message Queue</source>
        <translation>邮件队列</translation>
    </message>
    <message>
        <source>Player</source>
        <translation>播放器</translation>
    </message>
</context>
<context>
    <name>Sentrel::CViewMenu</name>
    <message>
        <source>&amp;View</source>
        <translation>视图(&amp;V)</translation>
    </message>
</context>
<context>
    <name>Sentrel::CWindowTitle</name>
    <message>
        <source>Exit</source>
        <translation>退出</translation>
    </message>
    <message>
        <source>Full Screen</source>
        <translation>全屏</translation>
    </message>
    <message>
        <source>Lock</source>
        <translation>锁定</translation>
    </message>
    <message>
        <source>Minimize</source>
        <translation>最小化</translation>
    </message>
    <message>
        <source>Normal Size</source>
        <translation>还原</translation>
    </message>
</context>
<context>
    <name>Sentrel::Users</name>
    <message>
        <source>The rights on the cameras or devices could not be changed. Check them in Account Management.</source>
        <translation>无法更改摄像机或设备的权限，请在“用户管理”中检查。</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CBaseDialog</name>
    <message>
        <source>Cancel</source>
        <translation>取消</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>确定</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CComboBoxModel</name>
    <message>
        <source>All</source>
        <translation>全部</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CInformationDlg</name>
    <message>
        <source>File saved</source>
        <translation>文件已保存</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CLocationViewWidget</name>
    <message>
        <source>Search</source>
        <translation>搜索</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CPagerCtrl</name>
    <message>
        <source>First Page</source>
        <translation>首页</translation>
    </message>
    <message>
        <source>Last Page</source>
        <translation>末页</translation>
    </message>
    <message>
        <source>Next Page</source>
        <translation>下一页</translation>
    </message>
    <message>
        <source>Page</source>
        <translation>页码</translation>
    </message>
    <message>
        <source>Previous Page</source>
        <translation>上一页</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CPathComboBox</name>
    <message>
        <source>Browse (Ctrl+O)</source>
        <translation>浏览 (Ctrl+O)</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CPrintCaptureDialog</name>
    <message>
        <source>Camera Name:</source>
        <translation>摄像机名称：</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>Create Time:</source>
        <translation>创建时间：</translation>
    </message>
    <message>
        <source>Print</source>
        <translation>打印</translation>
    </message>
    <message>
        <source>Print Snapshot</source>
        <translation>打印抓图</translation>
    </message>
    <message>
        <source>The picture cannot be read.</source>
        <translation>无法读取图片。</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CPrintManager</name>
    <message>
        <source>No printer was found. Print to a file</source>
        <translation>未找到打印机，打印到文件</translation>
    </message>
    <message>
        <source>PDF Files</source>
        <translation>PDF 文件</translation>
    </message>
    <message>
        <source>The file could not be written.</source>
        <translation>无法写入文件。</translation>
    </message>
    <message>
        <source>Processing...</source>
        <translation>正在处理...</translation>
    </message>
    <message>
        <source>%1 already exists. Do you want to replace it?</source>
        <translation>%1 已存在，是否替换？</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CScheduleGrid</name>
    <message>
        <source>A day can have no more than %1 time periods.</source>
        <translation>每天最多只能有 %1 个时间段。</translation>
    </message>
    <message>
        <source>Fri</source>
        <translation>周五</translation>
    </message>
    <message>
        <source>Holiday</source>
        <translation>假日</translation>
    </message>
    <message>
        <source>Mon</source>
        <translation>周一</translation>
    </message>
    <message>
        <source>Sat</source>
        <translation>周六</translation>
    </message>
    <message>
        <source>Sun</source>
        <translation>周日</translation>
    </message>
    <message>
        <source>Thu</source>
        <translation>周四</translation>
    </message>
    <message>
        <source>Tue</source>
        <translation>周二</translation>
    </message>
    <message>
        <source>Wed</source>
        <translation>周三</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CSnapShotDialog</name>
    <message>
        <source>Snapshot</source>
        <translation>抓图</translation>
    </message>
    <message>
        <source>The picture cannot be shown.</source>
        <translation>无法显示图片。</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CTagEditDialog</name>
    <message>
        <source>Edit Tag</source>
        <translation>编辑标签</translation>
    </message>
    <message>
        <source>Name cannot be empty.</source>
        <translation>名称不能为空。</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CTreeView</name>
    <message>
        <source>No entries</source>
        <translation>暂无内容</translation>
    </message>
    <message>
        <source>Nothing matches</source>
        <translation>没有匹配的条目</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::CWarningDlg</name>
    <message>
        <source>No</source>
        <translation>否</translation>
    </message>
    <message>
        <source>Yes</source>
        <translation>是</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::ChaseDialog</name>
    <message>
        <source>Please Wait</source>
        <translation>请稍候</translation>
    </message>
</context>
<context>
    <name>SentrelGUIToolkit::ScheduleWidget</name>
    <message>
        <source>All Days</source>
        <translation>所有日期</translation>
    </message>
    <message>
        <source>All-day Template</source>
        <translation>全天模板</translation>
    </message>
    <message>
        <source>Command</source>
        <translation>命令触发</translation>
    </message>
    <message>
        <source>Continuous</source>
        <translation>定时</translation>
    </message>
    <message>
        <source>Custom</source>
        <translation>自定义</translation>
    </message>
    <message>
        <source>Custom Schedule</source>
        <translation>自定义计划</translation>
    </message>
    <message>
        <source>Event</source>
        <translation>事件</translation>
    </message>
    <message>
        <source>Holiday</source>
        <translation>假日</translation>
    </message>
    <message>
        <source>Monday to Friday</source>
        <translation>周一至周五</translation>
    </message>
    <message>
        <source>Saturday and Sunday</source>
        <translation>周六和周日</translation>
    </message>
    <message>
        <source>Template %1</source>
        <translation>模板 %1</translation>
    </message>
    <message>
        <source>Templates Edit</source>
        <translation>模板编辑</translation>
    </message>
    <message>
        <source>Weekday Template</source>
        <translation>工作日模板</translation>
    </message>
    <message>
        <source>Weekend Template</source>
        <translation>周末模板</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CBaseCameraPlaybackController</name>
    <message>
        <source>Clipping failed.</source>
        <translation>剪辑失败。</translation>
    </message>
    <message>
        <source>Network exception occurs during VOD, VOD is terminated.</source>
        <translation>回放时网络异常，回放已终止。</translation>
    </message>
    <message>
        <source>No more reverse play allowed.</source>
        <translation>已有一路正在倒放，不能再倒放。</translation>
    </message>
    <message>
        <source>Playback complete.</source>
        <translation>回放结束。</translation>
    </message>
    <message>
        <source>Playback failed!</source>
        <translation>回放失败！</translation>
    </message>
    <message>
        <source>Snapshot failed!</source>
        <translation>抓图失败！</translation>
    </message>
    <message>
        <source>The disk free space is not enough.</source>
        <translation>磁盘剩余空间不足。</translation>
    </message>
    <message>
        <source>open sound failed.</source>
        <translation>开启声音失败。</translation>
    </message>
    <message>
        <source>set volume failed.</source>
        <translation>设置音量失败。</translation>
    </message>
    <message>
        <source>start recording failed.</source>
        <translation>开始录像失败。</translation>
    </message>
    <message>
        <source>No speaker was found.</source>
        <translation>未找到扬声器。</translation>
    </message>
    <message>
        <source>Some recordings cannot be played.</source>
        <translation>部分录像无法播放。</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CBasePlaybackDisplayWnd</name>
    <message>
        <source>Add Custom Tag</source>
        <translation>添加自定义标签</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CBaseSearchFileController</name>
    <message>
        <source>Some recordings may be missing.</source>
        <translation>部分录像可能缺失。</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CBaseTagFileModel</name>
    <message>
        <source>Delete</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Edit</source>
        <translation>编辑</translation>
    </message>
    <message>
        <source>Index</source>
        <translation>序号</translation>
    </message>
    <message>
        <source>Locating</source>
        <translation>定位</translation>
    </message>
    <message>
        <source>Size</source>
        <translation>大小</translation>
    </message>
    <message>
        <source>Status</source>
        <translation>状态</translation>
    </message>
    <message>
        <source>Tag Name</source>
        <translation>标签名称</translation>
    </message>
    <message>
        <source>Time</source>
        <translation>时间</translation>
    </message>
    <message>
        <source>Wait</source>
        <translation>等待</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CClipKeeper</name>
    <message>
        <source>Nothing has been recorded.</source>
        <translation>没有录到任何内容。</translation>
    </message>
    <message>
        <source>The clip cannot be reached now. The next start of the client completes it.</source>
        <translation>目前无法访问该录像文件。下次启动客户端时将补全。</translation>
    </message>
    <message>
        <source>The recording has ended. A part of the clip may be lost.</source>
        <translation>录像已结束，录像文件可能有部分丢失。</translation>
    </message>
    <message>
        <source>The folder of the clips does not answer. Nothing is recorded until it does.</source>
        <translation>录像文件夹没有响应。在其恢复响应之前不会录像。</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CConvertPlaybackCfgWidget</name>
    <message>
        <source>Auto</source>
        <translation>自动</translation>
    </message>
    <message>
        <source>Convert Playback Config</source>
        <translation>转码回放配置</translation>
    </message>
    <message>
        <source>Full Frame</source>
        <translation>全帧率</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CPlaybackEditTag</name>
    <message>
        <source>Edit Tag</source>
        <translation>编辑标签</translation>
    </message>
    <message>
        <source>No tags</source>
        <translation>没有标签</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CPlaybackMenuManager</name>
    <message>
        <source>All Area</source>
        <translation>全部区域</translation>
    </message>
    <message>
        <source>Close Digital Zoom</source>
        <translation>关闭电子放大</translation>
    </message>
    <message>
        <source>Close Sound</source>
        <translation>关闭声音</translation>
    </message>
    <message>
        <source>Config Convert Play</source>
        <translation>转码回放配置</translation>
    </message>
    <message>
        <source>Configuration</source>
        <translation>配置</translation>
    </message>
    <message>
        <source>Convert Play</source>
        <translation>转码回放</translation>
    </message>
    <message>
        <source>Custom Add Tag</source>
        <translation>添加自定义标签</translation>
    </message>
    <message>
        <source>Delete Area</source>
        <translation>删除区域</translation>
    </message>
    <message>
        <source>Display Area</source>
        <translation>显示区域</translation>
    </message>
    <message>
        <source>Download</source>
        <translation>下载</translation>
    </message>
    <message>
        <source>Draw Area</source>
        <translation>绘制区域</translation>
    </message>
    <message>
        <source>Edit Tag</source>
        <translation>编辑标签</translation>
    </message>
    <message>
        <source>Email Snapshot</source>
        <translation>邮件发送抓图</translation>
    </message>
    <message>
        <source>Fast</source>
        <translation>快放</translation>
    </message>
    <message>
        <source>FishEye Expansion</source>
        <translation>鱼眼展开</translation>
    </message>
    <message>
        <source>Intrusion Detection</source>
        <translation>区域入侵侦测</translation>
    </message>
    <message>
        <source>Next Event</source>
        <translation>下一事件</translation>
    </message>
    <message>
        <source>Open Digital Zoom</source>
        <translation>开启电子放大</translation>
    </message>
    <message>
        <source>Open Sound</source>
        <translation>开启声音</translation>
    </message>
    <message>
        <source>Pause</source>
        <translation>暂停</translation>
    </message>
    <message>
        <source>Play Single Frame</source>
        <translation>单帧播放</translation>
    </message>
    <message>
        <source>Precise Position</source>
        <translation>精确定位</translation>
    </message>
    <message>
        <source>Preview</source>
        <translation>预览</translation>
    </message>
    <message>
        <source>Previous Event</source>
        <translation>上一事件</translation>
    </message>
    <message>
        <source>Print Snapshot</source>
        <translation>打印抓图</translation>
    </message>
    <message>
        <source>Quick Add Tag</source>
        <translation>快速添加标签</translation>
    </message>
    <message>
        <source>Reverse Play</source>
        <translation>倒放</translation>
    </message>
    <message>
        <source>Search</source>
        <translation>搜索</translation>
    </message>
    <message>
        <source>Sensitivity</source>
        <translation>灵敏度</translation>
    </message>
    <message>
        <source>Sequence Play</source>
        <translation>正放</translation>
    </message>
    <message>
        <source>Slow</source>
        <translation>慢放</translation>
    </message>
    <message>
        <source>Smart Search</source>
        <translation>智能搜索</translation>
    </message>
    <message>
        <source>Snapshot</source>
        <translation>抓图</translation>
    </message>
    <message>
        <source>Start Convert Play</source>
        <translation>开始转码回放</translation>
    </message>
    <message>
        <source>Start Recording</source>
        <translation>开始录像</translation>
    </message>
    <message>
        <source>Stop</source>
        <translation>停止</translation>
    </message>
    <message>
        <source>Stop Recording</source>
        <translation>停止录像</translation>
    </message>
    <message>
        <source>Switch Channel</source>
        <translation>切换通道</translation>
    </message>
    <message>
        <source>Tag Control</source>
        <translation>标签管理</translation>
    </message>
    <message>
        <source>Traversing Virtual Plane</source>
        <translation>越界侦测</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CSearchPlaybackLabelFileController</name>
    <message>
        <source>delete label failed!</source>
        <translation>删除标签失败！</translation>
    </message>
    <message>
        <source>delete label successful.</source>
        <translation>删除标签成功。</translation>
    </message>
    <message>
        <source>insert label failed!</source>
        <translation>添加标签失败！</translation>
    </message>
    <message>
        <source>insert label successful.</source>
        <translation>添加标签成功。</translation>
    </message>
    <message>
        <source>modify label failed!</source>
        <translation>修改标签失败！</translation>
    </message>
    <message>
        <source>modify label successful.</source>
        <translation>修改标签成功。</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CSnapshotKeeper</name>
    <message>
        <source>Saving the snapshot...</source>
        <translation>正在保存抓图...</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CSnapshotSharing</name>
    <message>
        <source>Camera Name:</source>
        <translation>摄像机名称：</translation>
    </message>
    <message>
        <source>Create Time:</source>
        <translation>创建时间：</translation>
    </message>
    <message>
        <source>Do you want to configure email?</source>
        <translation>尚未配置邮件，是否现在配置？</translation>
    </message>
    <message>
        <source>Email Snapshot</source>
        <translation>摄像机抓图</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>提示</translation>
    </message>
    <message>
        <source>The size of file(s) should be less than 5M.</source>
        <translation>文件大小不能超过 5 MB。</translation>
    </message>
</context>
<context>
    <name>SentrelPlayWindow::CVCATimeCfgWidget</name>
    <message>
        <source>Time ranges from 0 to 600.</source>
        <translation>时间范围为 0 至 600。</translation>
    </message>
    <message>
        <source>VCA Config</source>
        <translation>智能分析配置</translation>
    </message>
</context>
<context>
    <name>UiLogBackup</name>
    <message>
        <source>File Path:</source>
        <translation>文件路径：</translation>
    </message>
</context>
<context>
    <name>UserLoginWidget</name>
    <message>
        <source>Automatic Login</source>
        <translation>自动登录</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>取消</translation>
    </message>
    <message>
        <source>Login</source>
        <translation>登录</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>密码：</translation>
    </message>
    <message>
        <source>Please create a super user for login.</source>
        <translation>请创建用于登录的超级用户。</translation>
    </message>
    <message>
        <source>Super User:</source>
        <translation>超级用户：</translation>
    </message>
    <message>
        <source>User Name:</source>
        <translation>用户名：</translation>
    </message>
    <message>
        <source>Verification:</source>
        <translation>确认密码：</translation>
    </message>
</context>
<context>
    <name>UserMgrWidget</name>
    <message>
        <source>Add User</source>
        <translation>添加用户</translation>
    </message>
    <message>
        <source>Modify User</source>
        <translation>修改用户</translation>
    </message>
    <message>
        <source>Remove User</source>
        <translation>删除用户</translation>
    </message>
    <message>
        <source>User List</source>
        <translation>用户列表</translation>
    </message>
</context>
<context>
    <name>sentrel::CAddDeviceDialog</name>
    <message>
        <source>Address:</source>
        <translation>地址：</translation>
    </message>
    <message>
        <source>Server Address:</source>
        <translation>服务器地址：</translation>
    </message>
    <message>
        <source>Address cannot be empty.</source>
        <translation>地址不能为空。</translation>
    </message>
    <message>
        <source>The device&apos;s name or serial number is missing.</source>
        <translation>请输入设备名称或序列号。</translation>
    </message>
    <message>
        <source>Nick name cannot be empty.</source>
        <translation>别名不能为空。</translation>
    </message>
    <message>
        <source>Port No. ranges from 1 to 65535.</source>
        <translation>端口号范围为 1 至 65535。</translation>
    </message>
    <message>
        <source>User name cannot be empty.</source>
        <translation>用户名不能为空。</translation>
    </message>
    <message>
        <source>IP address or host name is not correct.</source>
        <translation>这不是有效的 IP 地址或主机名。</translation>
    </message>
</context>
<context>
    <name>sentrel::CDeviceFrame</name>
    <message>
        <source>Cascading Server</source>
        <translation>级联服务器</translation>
    </message>
    <message>
        <source>Decoding Device</source>
        <translation>解码设备</translation>
    </message>
    <message>
        <source>Encoding Device</source>
        <translation>编码设备</translation>
    </message>
    <message>
        <source>The database &quot;%1&quot; could not be read: another program may be using it. Start the client again.</source>
        <translation>无法读取数据库“%1”，可能正被其他程序占用，请重新启动客户端。</translation>
    </message>
</context>
<context>
    <name>sentrel::CDeviceListModel</name>
    <message>
        <source>Connecting...</source>
        <translation>正在连接...</translation>
    </message>
    <message>
        <source>IP</source>
        <translation>IP</translation>
    </message>
    <message>
        <source>Net Status</source>
        <translation>网络状态</translation>
    </message>
    <message>
        <source>Nick Name</source>
        <translation>别名</translation>
    </message>
    <message>
        <source>Offline</source>
        <translation>离线</translation>
    </message>
    <message>
        <source>Online</source>
        <translation>在线</translation>
    </message>
    <message>
        <source>Serial No.</source>
        <translation>序列号</translation>
    </message>
</context>
<context>
    <name>sentrel::CDevicePage</name>
    <message>
        <source>Add</source>
        <translation>添加</translation>
    </message>
    <message>
        <source>Add Device</source>
        <translation>添加设备</translation>
    </message>
    <message>
        <source>Add the first one with its address, user name and password.</source>
        <translation>请输入地址、用户名和密码以添加第一台设备。</translation>
    </message>
    <message>
        <source>Delete &quot;%1&quot;?</source>
        <translation>是否删除“%1”？</translation>
    </message>
    <message>
        <source>Delete Device</source>
        <translation>删除设备</translation>
    </message>
    <message>
        <source>Delete the %1 selected devices?</source>
        <translation>是否删除所选的 %1 台设备？</translation>
    </message>
    <message>
        <source>Modify Device</source>
        <translation>修改设备</translation>
    </message>
    <message>
        <source>No devices yet</source>
        <translation>尚无设备</translation>
    </message>
    <message>
        <source>No row contains &quot;%1&quot;.</source>
        <translation>没有包含“%1”的设备。</translation>
    </message>
    <message>
        <source>No subsystems</source>
        <translation>没有子系统</translation>
    </message>
    <message>
        <source>Nothing found</source>
        <translation>未找到结果</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>保存</translation>
    </message>
    <message>
        <source>The device was not added.</source>
        <translation>设备添加失败。</translation>
    </message>
    <message>
        <source>The device was not changed.</source>
        <translation>设备修改失败。</translation>
    </message>
    <message>
        <source>The device was not deleted.</source>
        <translation>设备删除失败。</translation>
    </message>
    <message>
        <source>They appear when the server is logged in.</source>
        <translation>服务器登录后将显示子系统。</translation>
    </message>
    <message>
        <source>The login failed.</source>
        <translation>登录失败。</translation>
    </message>
    <message>
        <source>%1 devices could not be logged in.</source>
        <translation>%1 台设备登录失败。</translation>
    </message>
    <message>
        <source>The devices were not deleted.</source>
        <translation>所选设备删除失败。</translation>
    </message>
    <message>
        <source>The storage server of these cameras may still have their former address or login, and then doesn&apos;t record them. Choose each in &quot;Record Schedule&quot; and press &quot;Save&quot; to correct that.</source>
        <translation>以下摄像机的存储服务器可能仍在使用其以前的地址或登录信息，因而不会录制。请在“录像计划”中逐一选择并按“保存”进行更正。</translation>
    </message>
</context>
<context>
    <name>sentrel::CNVRDeviceMgrModel</name>
    <message>
        <source>IP</source>
        <translation>IP</translation>
    </message>
    <message>
        <source>Net Status</source>
        <translation>网络状态</translation>
    </message>
    <message>
        <source>Nick Name</source>
        <translation>别名</translation>
    </message>
    <message>
        <source>Serial No.</source>
        <translation>序列号</translation>
    </message>
</context>
<context>
    <name>sentrel::CQuitDialog</name>
    <message>
        <source>Exit</source>
        <translation>退出</translation>
    </message>
</context>
<context>
    <name>sentrel::CSMSMDeviceMgrModel</name>
    <message>
        <source>IP</source>
        <translation>IP</translation>
    </message>
    <message>
        <source>Nick Name</source>
        <translation>别名</translation>
    </message>
</context>
</TS>
