interface Section {
  title: string
  paragraphs: string[]
}

/** The terms that people accept before they log in. They say what this app does with what it learns, and no more. */
export const getPolicy = (appName: string, hotline: string): Section[] => [
  {
    title: '一、服务内容',
    paragraphs: [
      `${appName}由您所在单位开通，供员工办理出差申请、审批、机票、酒店、火车、用车预订以及报销移交。`,
      '您使用单位账号登录，所提交的申请和订单按照单位的差旅制度审批与结算。',
    ],
  },
  {
    title: '二、我们处理的信息',
    paragraphs: [
      '账号与身份：姓名、手机号码、所属单位和部门、职级、证件信息，用于登录、实名预订和差旅标准控制。',
      '差旅记录：申请单、审批意见、订单和费用，用于行程管理、审批和报销。',
      '位置信息：仅在您同意后，用于选择出发城市和查询附近酒店。',
    ],
  },
  {
    title: '三、信息的提供',
    paragraphs: [
      '为完成预订，必要的出行人信息会提供给航空公司、酒店、铁路和用车服务商；为完成报销，订单信息会提供给您单位的财务系统。',
      '除此之外，未经您同意，我们不向他人提供您的个人信息，法律法规另有规定的除外。',
    ],
  },
  {
    title: '四、信息的保存与保护',
    paragraphs: [
      '信息加密传输并保存在差旅平台。您的密码不会保存在手机上；退出登录后，本机的登录信息即被清除。',
    ],
  },
  {
    title: '五、您的权利',
    paragraphs: [
      '您可以在“我的—个人信息”中查看和更正个人信息；需要删除信息或注销账号时，请联系单位管理员或客服。',
      `客服热线：${hotline}`,
    ],
  },
]
