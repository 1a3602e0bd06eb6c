/**
 * Everything the mall sells. Categories are indented below their parent, each with the motif of its icon;
 * first-level ones name their shop. A line with a price is a product: name, what speaks for it, motif, yuan,
 * variants, each of which is a goods item of its own.
 */
export const catalogue = `
水果生鲜 apple 301
  苹果/梨果 apple
    阿克苏冰糖心苹果 脆甜多汁当季现摘整箱 apple 29.9 5斤装 9斤装
    砀山酥梨 薄皮多汁润口当季鲜果 pear 22.8 5斤装 9斤装
    烟台红富士 脆甜大果送礼自用 apple 35.9 12枚礼盒 20枚装
  柑橘橙柚 orange
    赣南脐橙 皮薄汁多现摘现发 orange 32.8 5斤装 10斤装
    春见耙耙柑 无籽爆汁软糯清甜 orange 39.9 5斤装 9斤装
    安岳黄柠檬 香气足榨汁泡水 lemon 15.9 2斤装 5斤装
  莓果葡萄 strawberry
    丹东99草莓 奶香浓郁空运冷链到家 strawberry 59.9 2斤装 3斤礼盒
    阳光玫瑰青提 无籽脆甜颗颗饱满 grape 49.9 2斤装 4斤装
    云南蓝莓 花香大果凌晨采摘 blueberry 45 4盒装 6盒装
  热带水果 banana
    攀枝花凯特芒 核薄肉厚香甜细腻 mango 36.8 5斤装 9斤装
    海南香蕉 自然熟软糯香甜 banana 16.9 5斤装 9斤装
    麒麟西瓜 沙瓤多汁坏果包赔 watermelon 38 单果8斤 双果15斤
  新鲜蔬菜 carrot
    高原胡萝卜 带泥现挖清甜脆嫩 carrot 12.8 3斤装 5斤装
    有机番茄 自然成熟沙瓤生吃 tomato 19.9 3斤装 5斤装
    沙窝水萝卜 脆嫩爽口生吃不辣 carrot 4.9 1根 3根
  海鲜水产 fish
    舟山带鱼段 本港捕捞去头去内脏 fish 49 2斤装 4斤装
    鲜冻基围虾 船上速冻肉质弹牙 shrimp 69 净重3斤 净重5斤
  肉禽蛋品 egg
    散养土鸡蛋 林间散养农家新鲜直发 egg 39.9 30枚 50枚
    谷饲牛排 原切不腌制送黄油酱包 steak 128 5片装 10片装
美食零食 cookie 304
  坚果炒货 nut
    每日坚果 混合果仁独立小包零食 pouch 59.9 30包 60包
    纸皮核桃 手捏即开新货原味 nut 35.8 2斤装 4斤装
  饼干糕点 cookie
    海盐黄油曲奇 手工现烤酥到掉渣 cookie 28.8 1盒 3盒
    老式桃酥 传统手艺香酥不腻 cookie 19.9 500克 1000克
    咸香苏打饼 发酵薄脆代餐早餐 cookie 3.9 1包 2包
  糖果巧克力 candy
    72%黑巧克力 纯可可脂微苦醇香 chocolate 39 100克 300克
    橙味棒棒糖 真果汁儿童零食 candy 1.9 1支 5支
  蜜饯果干 blueberry
    冻干草莓脆 整颗锁鲜无添加油炸 pouch 22.9 3袋 6袋
  肉干肉脯 sausage
    风干牛肉干 内蒙风味手撕耐嚼 pouch 68 250克 500克
  豆干素食 tofu
    麻辣豆干 独立小包追剧解馋 pouch 16.8 20包 40包
    一口素肉 香辣劲道童年味道 pouch 2.9 2包 6包
  薯片膨化 pouch
    海苔厚切薯片 非油炸香脆大包分享装 pouch 18.8 3袋 6袋
    小包原味薯片 现切土豆薄脆不油腻 pouch 3.9 1包 2包
  方便速食 noodles
    柳州螺蛳粉 酸笋足料鲜爽加辣 noodles 35.9 3袋 6袋
    重庆小面 麻辣鲜香正宗调料免煮 noodles 29.9 4盒 8盒
    番茄桶面 浓汤大块番茄速食 noodles 4.9 1桶 2桶
  米面粮油 rice
    五常稻花香大米 当年新米真空锁鲜 rice 69.9 5公斤 10公斤
  调味酱料 jar
    香菇牛肉酱 大粒牛肉拌面下饭 jar 25.8 2瓶 4瓶
  南北干货 mushroom
    古田银耳 易出胶免泡发朵大肉厚 pouch 32 150克 300克
  腊味熟食 steak
    广式腊肠 七分瘦土猪肉自然晾晒 sausage 49.9 500克 1000克
  海味即食 shrimp
    即食海苔 头水紫菜薄脆儿童零食 pouch 21.9 10包 20包
  冲饮谷物 wheat
    水果燕麦片 免煮即食高纤饱腹早餐 jar 42.9 1罐 2罐
  牛奶乳品 milk
    高山纯牛奶 优质乳蛋白全家早餐奶 milk 65 12盒 24盒
    早餐麦香奶 谷物香浓开盖即饮 milk 3.9 1盒 2盒
  冰淇淋 icecream
    香草冰淇淋 生牛乳现做冷链到家 icecream 48 6支 12支
  地方特产 lemon
    云南鲜花饼 食用玫瑰现烤酥皮点心 cookie 26.9 10枚 20枚
茶酒饮品 teapot 305
  绿茶白茶 tea
    明前龙井 核心产区手工炒制豆香 tea 168 50克 100克 250克
    福鼎白茶饼 高山老树三年陈自然回甘 tea 128 1饼 3饼
  红茶乌龙 teapot
    武夷大红袍 炭火慢焙岩骨花香 tea 99 125克 250克
  咖啡豆粉 coffee
    云南小粒咖啡 中度烘焙坚果回甘现磨 coffee 58 250克 500克
    挂耳咖啡 精品拼配免器具手冲 coffee 49.9 10包 20包
  果汁饮料 juice
    鲜榨橙汁 非浓缩还原零添加蔗糖 juice 39.9 6瓶 12瓶
    柚子气泡水 零糖零脂清爽解腻 juice 4.9 1瓶 2瓶
  茶具酒具 kettle
    汝窑开片茶壶 手工拉坯可养开片功夫茶具 teapot 218 单壶 一壶四杯
  米酒果酒 bottle
    青梅酒 低度微醺果酒冰镇更好喝 bottle 79 1瓶 2瓶礼盒
手机数码 phone 306
  智能手机 phone
    极光X5手机 超清影像长续航旗舰芯片 phone 2999 8+256G 12+512G
    长续航学生手机 护眼大屏耐摔可管控 phone 1099 6+128G 8+256G
  耳机音箱 headphones
    降噪头戴耳机 主动降噪四十小时续航 headphones 499 标准版 旗舰版
    真无线蓝牙耳机 半入耳式久戴不痛通话清晰 earbuds 199 单副 充电套装
    桌面蓝牙音箱 低音炮户外便携防水 speaker 259 单只 双只
  智能手表 watch
    运动智能手表 血氧心率定位游泳防水 watch 699 硅胶带 皮质带
  电脑平板 laptop
    14寸轻薄笔记本 全金属机身办公学习高色域 laptop 4599 16+512G 16+1T
    护眼学习平板 类纸屏网课专用家长守护 tablet 1699 64G 128G
  相机影像 camera
    复古微单相机 高清直出胶片感旅行入门 camera 3899 机身 镜头套装
  数码配件 cable
    氮化镓快充头 小巧不发烫多口兼容 cable 89 45瓦 65瓦
家用电器 fridge 307
  冰箱冰柜 fridge
    双门变频冰箱 风冷无霜节能静音小户型 fridge 1899 220升 300升
  洗衣机 washer
    滚筒洗衣机 除菌蒸汽羊毛柔洗变频 washer 2199 8公斤 10公斤
  电视影音 tv
    4K全面屏电视 智能语音护眼远场投屏 tv 1999 50寸 65寸
  厨房小电 ricecooker
    柴火饭电饭煲 厚釜内胆预约智能多功能 ricecooker 299 3升 5升
    恒温电水壶 食品级不锈钢泡奶泡茶 kettle 129 1.5升 1.8升
    空气炸锅 可视免翻面少油大容量 airfryer 269 4升 6升
  季节电器 fan
    直流变频落地扇 静音遥控七叶柔风 fan 329 标准款 遥控款
  个护电器 hairdryer
    负离子吹风机 速干护发恒温大风力 hairdryer 159 标准 礼盒
服饰鞋包 tshirt 308
  上装 hoodie
    重磅纯棉T恤 宽松短袖不透不变形 tshirt 69 圆领 V领 中袖
    连帽卫衣 柔软抓绒宽松落肩春秋款 hoodie 139 拉链款 落肩款
  裙装 dress
    碎花连衣裙 法式收腰显瘦雪纺长裙 dress 199 短袖 长袖 无袖
  裤装 trousers
    直筒牛仔裤 高腰显瘦弹力水洗九分 trousers 149 常规款 加长款
  鞋靴 shoe
    轻弹跑步鞋 透气网面减震回弹 shoe 269 男款 女款
    经典帆布鞋 百搭小白鞋加厚软底 shoe 129 高帮 低帮
  箱包 handbag
    托特单肩包 大容量通勤头层牛皮 handbag 159 横款 竖款
    双肩电脑包 防泼水商务出差大容量 backpack 189 15寸 17寸
  帽子配饰 hat
    遮阳渔夫帽 防晒大帽檐可折叠百搭 hat 59 平顶 圆顶
美妆个护 lipstick 309
  口红彩妆 lipstick
    丝绒雾面口红 显白不拔干持久不沾杯 lipstick 89 豆沙色 正红色 蜜桃色
  面部护肤 cream
    玻尿酸保湿面霜 补水修护敏感肌可用 cream 129 50克 100克
    氨基酸洁面乳 温和泡沫洗后不紧绷 tube 59 1支 2支
    护手霜随身装 滋润不黏腻淡香 tube 3.9 1支 2支
  香水香氛 perfume
    白茶淡香水 清新持久木质花香调 perfume 199 30毫升 50毫升
  洗发护发 pump
    生姜蓬松洗发水 控油清爽无硅油 pump 69 500毫升 1升
  口腔护理 toothbrush
    声波电动牙刷 软毛护龈九十天长续航 toothbrush 149 单支 双支
    旅行装牙膏 清新口气便携小支 tube 4.9 1支 2支
母婴玩具 bear 310
  奶瓶餐具 babybottle
    宽口径玻璃奶瓶 防胀气新生儿耐高温 babybottle 79 160毫升 240毫升
  毛绒玩具 bear
    抱抱小熊 柔软亲肤陪睡安抚可机洗 bear 69 40厘米 80厘米
  益智积木 blocks
    大颗粒积木桶 大块防吞咽益智拼装玩具 blocks 99 80粒 160粒
  绘本早教 book
    睡前故事绘本 幼儿园亲子共读硬壳精装 book 49.9 8册 16册
居家日用 lamp 311
  床品布艺 pillow
    乳胶护颈枕 天然乳胶透气不塌陷 pillow 129 单只 一对
  灯具照明 lamp
    暖光护眼台灯 无频闪三档调光儿童阅读 lamp 139 插电款 充电款
  锅具厨具 pot
    珐琅铸铁锅 炖煮焖烤一锅多用不粘 pot 299 22厘米 26厘米
  杯壶餐具 cup
    手作陶瓷杯 釉下彩咖啡杯可微波 cup 39.9 单只 一对
  清洁用品 bucket
    免手洗拖把桶 旋转脱水干湿两用一拖净 bucket 89 2布 6布
  绿植花卉 plant
    龟背竹盆栽 室内净化好养大叶绿植 plant 45 小盆 大盆
    四季鲜花束 当季花材每周鲜切配送 flower 59 单次 包月4次
图书文具 book 313
  文学小说 book
    山海短篇集 当代青年作家得奖作品 book 39.8 平装 电子版
  文具用品 pen
    按动中性笔 顺滑速干考试办公黑色 pen 19.9 10支 20支
    原木铅笔 无铅毒不断芯学生书写 pen 1.9 3支 9支
  本册手账 notebook
    布面手账本 加厚纸不透墨可平摊 notebook 36 A6 A5
    田字格练习本 护眼纸张小学生专用 notebook 2.9 2本 6本
运动户外 tent 312
  露营装备 tent
    速开露营帐篷 加厚防雨防晒一秒搭建 tent 299 三人款 五人款
  球类运动 ball
    耐磨篮球 吸湿软皮室内外通用手感 ball 99 5号 7号
  骑行装备 bike
    城市通勤自行车 碟刹变速轻便可带娃 bike 899 24寸 26寸
  健身器材 dumbbell
    包胶哑铃 静音防滑家用健身塑形 dumbbell 79 5公斤一对 10公斤一对
医药 medicine 224
  家庭常备 medicine
    创可贴 透气防水弹力不沾伤口 medicine 9.9 50片 100片
    感冒灵颗粒 头痛发热鼻塞流涕家庭常备 medicine 15.8 9袋 18袋
服务 broom 314
  家政保洁 broom
    日常保洁 broom
      三小时日常保洁 自带工具持证阿姨不满意重做 broom 129 单次 四次卡
    深度保洁 bucket
      全屋深度保洁 厨卫除垢死角清洁两人上门 bucket 399 80平 120平
    擦玻璃 broom
      高空外窗清洗 双面擦亮全程保险 broom 199 两室 三室
  家电维修 wrench
    空调清洗 aircon
      空调深度清洗 高温蒸汽除菌去异味拆洗 aircon 99 挂机 柜机
    管道疏通 wrench
      管道疏通 当天上门不通不收费 wrench 120 厨房 卫生间
  美容美发 scissors
    理发造型 scissors
      总监剪发 含洗剪吹一对一设计 scissors 88 单次 五次卡
    美甲美睫 nails
      纯色美甲 含修手去死皮持久三周 nails 79 单色 跳色
  摄影写真 camera
    证件照 camera
      精修证件照 含妆发当天出片送电子版 camera 49 单底色 三底色
    亲子写真 camera
      亲子写真套餐 含服装化妆底片全送 camera 599 两套造型 四套造型
  宠物服务 paw
    宠物洗护 paw
      猫狗洗护 含剪甲清耳全程可看 paw 89 小型犬 猫咪
  搬家运输 truck
    同城搬家 truck
      小型搬家 含两位师傅拆装搬抬 truck 258 金杯车 厢式货车
`
